using System.Globalization;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Which project a manager signs in to, and with what.</summary>
public sealed class MarloManagerInitParams(int projectId, bool dev, string? clientType)
{
    /// <summary>Null is a new one that logs.</summary>
    public IRequestResponseManager? Http { get; set; }
    public required MarloCheckDomainAvailability Domains { get; init; }
    public required Factory Factory { get; init; }
    public required MarloGdprHelper Gdpr { get; init; }

    /// <summary>Is used in place of a new one.</summary>
    public IKinlaySDK? Kinlay { get; set; }

    public int ProjectId { get; set; } = projectId;
    public bool Dev { get; } = dev;
    public string? ClientType { get; } = clientType;
    public Platform Platform { get; } = KinlayEngineUtils.GetPlatform;
    public Distribution Distr { get; set; } = Distribution.NATIVE;
    public Version? Version { get; set; }
    public string? KinlaySandbox { get; set; }
    /// <summary>Development or not is for this side to say, not for the server.</summary>
    public bool LockDevParameter { get; set; }
    /// <summary>Null is the system's.</summary>
    public CultureInfo? DeviceLocale { get; set; }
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
