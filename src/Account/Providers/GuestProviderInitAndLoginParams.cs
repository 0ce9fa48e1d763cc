using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

public class GuestProviderInitAndLoginParams : InitAndLoginParams
{
    public GuestProviderInitAndLoginParams() : base(ProviderType.Guest, LoginType.Common) { }

    public GuestProviderInitAndLoginParams(string userName) : this()
    {
        UserName = userName;
        Log.AssertNotNullOrEmpty(userName, $"Please specify UserName in {GetType().FullName}");
    }

    public string? UserName { get; }
    /// <summary>Stands before the device's id and so makes another guest of it.</summary>
    public string? DeviceIdSpecialPrefix { get; set; }
}
