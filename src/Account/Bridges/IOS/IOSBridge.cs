using Engine;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Engine.IOS;

/// <summary>The library's side of the phone's plug-in. What takes time is answered later, by an event.</summary>
public sealed class IOSBridge : IDefaultBindGlobal
{
    public IOSBridge(Scenes scenes)
    {
        Receiver = new(this);
        scenes.Lasting.Add(Receiver.Object);
    }

    public event Action<GameCenter_LoginStringResult?>? GameCenter_OnLogin;
    public event Action<GameCenter_GenerateVerificationSignatureResult?>? GameCenter_OnGenerateVerificationSignature;

    public NativeCall NativeCall { get; init; } = new();
    public KinlaySDKPlugin Receiver { get; }

    public string? Device_id() => NativeCall.Device_id();
    public bool GameCenter_isSignedIn() => NativeCall.GameCenter_isSignedIn();
    public void GameCenter_Login(bool silent) => NativeCall.GameCenter_Login(silent);
    public void GameCenter_GenerateVerificationSignature() => NativeCall.GameCenter_GenerateVerificationSignature();

    internal void Raise(GameCenter_LoginStringResult? result) => GameCenter_OnLogin?.Invoke(result);
    internal void Raise(GameCenter_GenerateVerificationSignatureResult? result) => GameCenter_OnGenerateVerificationSignature?.Invoke(result);
}

/// <summary>Receives the plug-in's messages, which are JSON.</summary>
public sealed class KinlaySDKPlugin(IOSBridge bridge) : Component
{
    public void GameCenter_OnLogin(string? message) => bridge.Raise(Tools.JSONDeserialize<GameCenter_LoginStringResult>(message));

    public void GameCenter_OnGenerateVerificationSignature(string? message) =>
        bridge.Raise(Tools.JSONDeserialize<GameCenter_GenerateVerificationSignatureResult>(message));
}

public sealed class Device(IOSBridge bridge) : IDevice
{
    public string? Id => field ??= bridge.Device_id();
}
