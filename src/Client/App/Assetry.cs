using Engine;

namespace Halden.App;

/// <summary>The one door to what ships with the game and is named by a key. Cancellation is heard before and after, never within a load.</summary>
public static class Assetry
{
    /// <summary>Makes a template under a parent, filled from a scope.</summary>
    public static async Task<T> InstantiateAsync<T>(Scope scope, string key, RectTransform? parent, CancellationToken token) where T : Component
    {
        token.ThrowIfCancellationRequested();
        return scope.Instantiate<T>(key, parent?.Object);
    }
}
