using System.Text;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>What a mapper reads a message from.</summary>
public readonly record struct MessageData(WPackage Package, CommandNameRegistry Names)
{
    public string MessageName => Names.GetMessageName(Package.commandId);

    /// <summary>The parameters, if any, then the body.</summary>
    public ReadOnlyMemory<byte> Body => Package.data;
    public string Text => Encoding.UTF8.GetString(Body.Span);
}
