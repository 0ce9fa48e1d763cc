using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Pve.Waves;

/// <summary>The enemies of one map: by second, by the cell where a group enters, by kind.</summary>
public sealed class WaveSettingData : IData, ICustomData
{
    public List<WavePartData> parts = [];

    public void Parse(DataParser parser, JToken token)
    {
        foreach (var (time, groups) in (JObject)token)
            foreach (var group in ((JObject)groups!).PropertyValues())
                parts.Add(new(int.Parse(time, CultureInfo.InvariantCulture), parser.ParseData<Dictionary<string, int>>(group)!));
    }

    /// <summary>Enemies that come together; a wave may have several groups.</summary>
    public sealed record WavePartData(int time, Dictionary<string, int> pawns);
}
