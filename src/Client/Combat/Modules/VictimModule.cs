using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

public sealed class VictimModule : BaseModule, IVictim, ICustomData
{
    [DataName("max_health")] readonly LevelData maxHealth = 100;

    [DataName("priority")] public int Priority { get; init; }
    [DataName("health")] public float Health { get; set; } = 100;
    [DataName("is_show_health_bar")] public bool IsShowHealthBar { get; init; } = true;
    [DataName("god_mode_multiplier")] public float GodModeMultiplier { get; init; } = 1;
    [DataName("damage_parts", Ignore = true)] public List<Part>? DamageParts { get; private set; }

    public float MaxHealth => GetMaxHealth(0);
    public float GetMaxHealth(int level) => maxHealth.GetValue(level);

    public void Parse(DataParser parser, JToken token)
    {
        if (token["damage_parts"] != null) DamageParts = parser.ParseListWithType<Part>(token, "damage_parts");
    }
}
