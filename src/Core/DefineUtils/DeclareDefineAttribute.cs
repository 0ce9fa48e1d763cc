using Quillfen.Stratum.DefineUtils;

[assembly: DeclareDefine("CommonDefines", "DEVELOPMENT_BUILD", "Switch on the behaviour of a debug build")]

namespace Quillfen.Stratum.DefineUtils;

/// <summary>Tells build tools of a symbol that an assembly can be built with.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public class DeclareDefineAttribute(string systemId, string define, string description) : Attribute
{
    /// <summary>The system that owns the symbol.</summary>
    public string SystemId => systemId;
    public string Define => define;
    public string Description => description;
    public virtual bool IsOptional => false;
}

public sealed class DeclareDefineOptionalAttribute(string systemId, string define, string description)
    : DeclareDefineAttribute(systemId, define, description)
{
    public override bool IsOptional => true;
}
