using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Data;

/// <summary>A record that completes its own reading, after its members were filled by their keys.</summary>
public interface ICustomData
{
    /// <param name="token">What the record was read from: an object, or any other value.</param>
    void Parse(DataParser parser, JToken token);
}
