namespace Quillfen.Stratum.Data;

/// <summary>Marks a record that <see cref="DataParser"/> reads from JSON and writes to it.</summary>
public interface IData;
