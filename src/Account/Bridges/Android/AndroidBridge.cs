using Engine;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Engine.Android;

/// <summary>The library's side of the phone's plug-in. The device's id comes from a file in the player's folder.</summary>
public sealed class AndroidBridge : IDefaultBindGlobal
{
    readonly SystemInfoDevice plugin;

    public AndroidBridge(SystemInfoDevice plugin, Scenes scenes)
    {
        this.plugin = plugin;
        scenes.Lasting.Add(Receiver.Object);
    }

    public KinlaySDKPlugin Receiver { get; } = new();

    public string? Device_id() => plugin.Id;
}

/// <summary>Receives the plug-in's messages.</summary>
public sealed class KinlaySDKPlugin : Component
{
    public void Log(string message) => Common.Log.Trace(message);
}

public sealed class Device(AndroidBridge bridge) : IDevice
{
    public string? Id => field ??= bridge.Device_id();
}
