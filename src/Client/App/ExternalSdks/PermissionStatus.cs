namespace Halden.App.ExternalSdks;

/// <summary>Whether the player allows tracking by the advertising identifier.</summary>
public enum PermissionStatus
{
    NOT_DETERMINED,
    RESTRICTED,
    DENIED,
    AUTHORIZED,
}
