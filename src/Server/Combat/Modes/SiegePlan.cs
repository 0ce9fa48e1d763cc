using Halden.Common;
using Halden.Data;
using Halden.Data.Settings;

namespace Server.Combat.Modes;

/// <summary>What a siege consists of, whoever its player is.</summary>
/// <param name="Length">Seconds of play.</param>
/// <param name="CampCards">The bonus card of each of the map's camps.</param>
sealed record SiegePlan(string MapId, int Length, int EnemyLevel, IReadOnlyList<string> CampCards)
{
    public Siege Begin(BattleContent content, int seed, Contender player)
    {
        var common = content.Settings.matchSettings[MatchModeSettingsEnum.PvE];
        var settings = new MatchSettingsData
        {
            matchDuration = Length,
            startDelay = common.startDelay,
            startMana = common.startMana,
            maxMana = common.maxMana,
            mobCapacity = common.mobCapacity
        };
        var enemy = new Contender(Constants.enemy, [], EnemyLevel, _ => EnemyLevel);
        return (Siege)new Battle(content, MapId, settings, seed, player, enemy, battle => new Siege(battle, this)).Mode;
    }
}
