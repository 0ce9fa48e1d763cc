using System.Globalization;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Which project a manager signs in to, and with what.</summary>
public sealed class MarloManagerInitParams(int projectId, bool dev, string? clientType)
{
    public required MarloHttpConnection Http { get; init; }
    public required Factory Factory { get; init; }
    public required MarloGdprHelper Gdpr { get; init; }

    /// <summary>Is used in place of a new one.</summary>
    public IKinlaySDK? Kinlay { get; set; }

    public int ProjectId { get; } = projectId;
    public bool Dev { get; } = dev;
    public string? ClientType { get; } = clientType;
    public Platform Platform { get; } = KinlayEngineUtils.GetPlatform;
    public Distribution Distr { get; init; } = Distribution.NATIVE;
    public Version? Version { get; init; }
    public string? KinlaySandbox { get; init; }
    /// <summary>Development or not is for this side to say, not for the server.</summary>
    public bool LockDevParameter { get; init; }
    /// <summary>Null is the system's.</summary>
    public CultureInfo? DeviceLocale { get; init; }
    public Mobile MobileParams { get; } = new();

    public sealed class Mobile
    {
        public string? Sandbox { get; set; }
        /// <summary>A page for sign-ins that need a browser.</summary>
        public string? StandaloneHost { get; set; }
        public string[]? PaymentInitSKU { get; set; }
        public bool ShouldUseOldPayment { get; set; }
    }
}
