using Engine;
using Halden.Combat.Modules;

namespace Halden.Combat.Buffs;

/// <summary>Makes a buffer for each use, so that one use never holds up another.</summary>
public sealed class BufferFactory(Scope container)
{
    readonly Prepared<Buffer> definitions = new(container);

    public Buffer Create(Buffer buffer) => (Buffer)definitions.Get(buffer).Clone();
}
