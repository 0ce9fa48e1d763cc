using Engine;

namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>Lets the sign-in package deliver its answers, once in each frame.</summary>
public sealed class AppleSignInUpdater(IAppleSignInManager manager) : Component, ITickable
{
    public void Tick() => manager.Update();
}
