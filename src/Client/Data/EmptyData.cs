using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>What steps and commands carry that need no data.</summary>
public sealed class EmptyData : IData;
