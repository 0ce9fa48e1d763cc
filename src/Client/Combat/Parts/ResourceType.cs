using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public enum ResourceType
{
    [DataName("hp")] Hp,
    /// <summary>Living units that the entity has sent.</summary>
    [DataName("children")] Children
}
