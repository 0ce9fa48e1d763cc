namespace Quillfen.Network.Http;

/// <param name="RequestTimeout">For a whole call.</param>
/// <param name="ProgressTimeout">For a download, which takes as long as it needs while something arrives.</param>
public sealed record HttpSettings(TimeSpan RequestTimeout, TimeSpan ProgressTimeout)
{
    public static readonly TimeSpan DefaultTimeout = TimeSpan.FromSeconds(60);
    public static readonly HttpSettings Default = new(DefaultTimeout, TimeSpan.FromSeconds(15));
}
