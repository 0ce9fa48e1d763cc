/*
 * Checks the package layer without a server: command ids, the binary form, sending again, and the
 * numbering of packages. `Wire` takes the place of the socket, decoding what the code sends and
 * encoding what a test hands in, so both directions pass through the real serializer. Package
 * numbers have 16 bits and go from 65535 to 1, which several cases depend on.
 */
using Quillfen.Network.Delivery;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Network.Sockets;

namespace Tests;

public class PackageTests
{
    /// <summary>Keeps what is sent and hands in what the test says.</summary>
    sealed class Wire : IDataConnection
    {
        public event Action<byte[]>? OnDataReceived;
        public List<WPackage> Sent { get; } = [];

        public void Send(byte[] data) => Sent.Add(WPackageToBinarySerializer.DeserealizeFromBinary(data));
        /// <summary>
        /// Needs a subscriber, so a `PackageDataConnection` must be built on the wire first.
        /// </summary>
        public void Receive(WPackage package) => OnDataReceived!(WPackageToBinarySerializer.SerializeToBinary(package));
    }

    static WPackage Package(int number, int acknowledged = 0) => new((ushort)number, (ushort)acknowledged, 0, 0, 0, 0, default);

    /// <summary>
    /// An id is a hash of the command's name, so both sides know a command only as long as they
    /// hash alike.
    /// </summary>
    [Theory]
    [InlineData("", 0x00000000u)]
    [InlineData("a", 0xCA2E9442u)]
    [InlineData("abc", 0xED131F5Bu)]
    [InlineData("wconnection.synchronize", 0x9B1E1C9Eu)]
    [InlineData("wconnection.ping", 0x0CE9A99Eu)]
    [InlineData("xserver.response", 0x0C694847u)]
    public void Command_ids_are_those_of_the_protocol(string name, uint id) => Assert.Equal(id, JenkinsOneAtTimeCalculator.GetHashCode(name));

    [Fact]
    public void Parameters_and_body_come_back_as_they_were()
    {
        byte[] longest = new byte[255];
        var builder = new WPackageBuilder().SetChannel(3).SetRequestId(9)
            .AddParameter(longest).AddParameter([7])
            .SetBody(new byte[] { 1, 2 }, WSupportedFormats.Json);
        // 255 bytes are the most a parameter can hold, and a package can't be a request and a
        // response at once. Both refused calls must leave the builder as it was, since it is built
        // and compared afterwards.
        Assert.Throws<ArgumentException>(() => builder.AddParameter(new byte[256]));
        Assert.Throws<InvalidOperationException>(() => builder.SetResponseId(1));

        var package = WPackageToBinarySerializer.DeserealizeFromBinary(WPackageToBinarySerializer.SerializeToBinary(builder.Build()));
        var parameters = BinaryHelpers.ParseParametersFromData(package.data, out var body);
        Assert.Equal((3, 9, 0x31), (package.channelId, package.requestId, package.flags));
        Assert.Equal([longest, [7], [1, 2]], parameters.Append(body).Select(part => part.ToArray()));
        Assert.Throws<ArgumentException>(() => BinaryHelpers.ParseParametersFromData(new byte[] { 2, 1, 0, 5, 0 }, out _));
    }

    /// <summary>
    /// What counts is the place in the queue, not the size of the number: with 65534, 65535, 1, 2
    /// an acknowledged 1 also settles the two large ones before it. A number that isn't in the
    /// queue, like 8 or 4 for 5, 6, 7, settles nothing.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5, 6, 7 }, 6, new[] { 7 })]
    [InlineData(new[] { 5, 6, 7 }, 7, new int[0])]
    [InlineData(new[] { 5, 6, 7 }, 4, new[] { 5, 6, 7 })]
    [InlineData(new[] { 5, 6, 7 }, 8, new[] { 5, 6, 7 })]
    [InlineData(new[] { 65534, 65535, 1, 2 }, 65535, new[] { 1, 2 })]
    [InlineData(new[] { 65534, 65535, 1, 2 }, 1, new[] { 2 })]
    [InlineData(new[] { 65534, 65535, 1, 2 }, 65533, new[] { 65534, 65535, 1, 2 })]
    public void What_is_not_acknowledged_is_sent_again(int[] sent, int acknowledged, int[] again)
    {
        var wire = new Wire();
        var packages = new PackageDataConnection(wire);
        var resender = new MessageResender(packages, new(packages));
        foreach (int number in sent) packages.Send(Package(number));
        Assert.Empty(wire.Sent); // The connection is not established yet.

        wire.Receive(Package(1, acknowledged));
        packages.PassOnlySystemMessages = false;
        resender.Resend();
        // Sending again doesn't empty the queue, so the second call repeats the same packages.
        // Each carries 1 as the last received number, though it was 0 when the package was first
        // sent.
        resender.Resend();
        Assert.Equal([.. again, .. again], wire.Sent.Select(package => (int)package.packageNum));
        Assert.All(wire.Sent, package => Assert.Equal(1, package.lastPackageNumber));
    }

    [Fact]
    public void Numbers_go_round_and_a_gap_is_noticed()
    {
        var wire = new Wire();
        var counter = new IncomingMessageCounter(new(wire));
        var numbers = new MessageIdSource();
        int errors = 0;
        counter.OnError += _ => errors++;
        // 0 is left out, so a round has 65535 numbers and the 70,000th is 70000 - 65535 = 4465.
        // The counter must follow past the turn without an error.
        for (int i = 0; i < 70000; i++) wire.Receive(Package(numbers.GetId()));
        Assert.Equal((0, 70000 - 65535), (errors, counter.GetId()));
        wire.Receive(Package(0));
        wire.Receive(Package(counter.GetId() + 2));
        wire.Receive(Package(counter.GetId()));
        Assert.Equal(2, errors);
    }
}
