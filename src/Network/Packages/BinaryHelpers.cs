/*
 * Undoes the layout of WPackageBuilder.JoinData. Data built without parameters has no count byte,
 * so only packages with argumetsExpectedFlag belong here.
 */
namespace Quillfen.Network.Packages;

public static class BinaryHelpers
{
    /// <summary>The parameters that a package's data begins with, and the body behind them.</summary>
    public static List<ReadOnlyMemory<byte>> ParseParametersFromData(ReadOnlyMemory<byte> data, out ReadOnlyMemory<byte> body)
    {
        if (data.IsEmpty) throw new ArgumentException("Parameters data cannot have zero length");
        var parameters = new List<ReadOnlyMemory<byte>>();
        // For 02 01 AA 02 BB CC DD the parameters are AA and BB CC, and the body is DD.
        int count = data.Span[0], position = 1;
        while (parameters.Count < count)
        {
            // A missing length byte gives int.MaxValue, so the next check catches it too.
            int end = position < data.Length ? position + 1 + data.Span[position] : int.MaxValue;
            if (end > data.Length) throw new ArgumentException("Cannot parse parameters for data");
            parameters.Add(data[(position + 1)..end]);
            position = end;
        }
        body = data[position..];
        return parameters;
    }
}
