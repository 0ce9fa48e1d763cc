using Quillfen.Network.Packages;

namespace Bench.Network;

/// <summary>A package of a usual command written to bytes and read again. Peer: a plain copy of the same bytes there and back.</summary>
sealed class PackageCodec : IMeasure
{
    readonly byte[] body = new byte[240];
    readonly WPackage package;
    readonly byte[] plain;
    int sum;

    public PackageCodec()
    {
        package = new WPackageBuilder().SetPackageNumber(7).SetLastPackageNumber(5).SetCommandId(1).SetChannel(1).SetBody(body, WSupportedFormats.Json).Build();
        plain = WPackageToBinarySerializer.SerializeToBinary(package);
    }

    public string Name => "package.codec";
    public string Unit => "ns";

    public (double, double?) Take(Watch watch) => watch.Compare(Code, Copy);

    void Code() => sum += WPackageToBinarySerializer.DeserealizeFromBinary(WPackageToBinarySerializer.SerializeToBinary(package)).data.Length;
    void Copy() => sum += plain.AsSpan().ToArray().AsSpan().ToArray().Length;

    /// <summary>The bytes that both allocate for it.</summary>
    sealed class Allocated : IMeasure
    {
        public string Name => "package.codec.bytes";
        public string Unit => "B";

        public (double, double?) Take(Watch watch)
        {
            var codec = new PackageCodec();
            return (Watch.Bytes(codec.Code, 1000), Watch.Bytes(codec.Copy, 1000));
        }
    }
}
