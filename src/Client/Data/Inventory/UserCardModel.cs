using Halden.Common;

namespace Halden.Data.Inventory;

/// <summary>One card of the player's collection.</summary>
public sealed class UserCardModel(CardId cardId, int level, int exp, bool isLocked, bool isNew, RequirementData[] requirements)
{
    public CardId CardId { get; } = cardId;
    /// <summary>0 as long as the player does not own the card.</summary>
    public int Level { get; private set; } = level;
    /// <summary>Copies collected towards the next level.</summary>
    public int Exp { get; private set; } = exp;
    public bool IsLocked { get; set; } = isLocked;
    /// <summary>The player has not looked at it yet.</summary>
    public bool IsNew { get; set; } = isNew;
    public RequirementData[] Requirements { get; } = requirements;

    public void AddExp(int amount) => Exp += amount;
    public void TakeExp(int amount) => Exp -= amount;
    public void LevelUp() => Level++;
    public void SetLevel(int level) => Level = level;
}
