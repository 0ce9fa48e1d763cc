using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Content;

namespace Tests;

/// <summary>The game's content, but with a wall that is two cells wide and a well that passes energy on.</summary>
sealed class OddTowers() : GameContent(new DataParser())
{
    public static string Json => new OddTowers().Read("towers");

    public override string Read(string name)
    {
        if (name != "towers") return base.Read(name);
        var towers = JObject.Parse(base.Read(name));
        towers["brick_wall"]!["size"] = 2;
        ((JArray)towers["old_well"]!["modules"]!).Add(new JObject { ["type"] = "EnergyModule" });
        return towers.ToString();
    }
}
