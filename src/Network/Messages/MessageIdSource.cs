namespace Quillfen.Network.Messages;

/// <summary>The numbers of outgoing packages, or the ids of requests: 1 to 65535, then 1 again.</summary>
public sealed class MessageIdSource
{
    ushort counter;

    public ushort GetId() => counter = Next(counter);
    public void Reset() => counter = 0;

    public static ushort Next(ushort number) => number == ushort.MaxValue ? (ushort)1 : (ushort)(number + 1);
}
