using System.Globalization;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Backend;

/// <summary>Which project a manager signs in to, and with what.</summary>
public sealed class MarloManagerInitParams(int projectId, bool dev, string? clientType)
{
    /// <summary>By default a new one that logs.</summary>
    public IRequestResponseManager? Http { get; set; }
    public required MarloCheckDomainAvailability Domains { get; init; }
    public required Factory Factory { get; init; }
    public required MarloGdprHelper Gdpr { get; init; }

    /// <summary>By default a new one.</summary>
    public IKinlaySDK? Kinlay { get; set; }

    public int ProjectId { get; set; } = projectId;
    public bool Dev { get; } = dev;
    public string? ClientType { get; } = clientType;
    public Platform Platform { get; } = KinlayEngineUtils.GetPlatform;
    public Distribution Distr { get; set; } = Distribution.NATIVE;
    public Version? Version { get; set; }
    public string? KinlaySandbox { get; set; }
    /// <summary>Whether <see cref="Dev"/> holds even when the server says otherwise.</summary>
    public bool LockDevParameter { get; set; }
    /// <summary>By default that of the system.</summary>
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
