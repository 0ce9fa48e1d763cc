using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Declares the damage; the server deals it.</summary>
public sealed class DamagePart : Part, IDamagePart
{
    [DataName("damage")] readonly LevelData damage = 25;

    public float GetDamage(int level) => damage.GetValue(level);
}
