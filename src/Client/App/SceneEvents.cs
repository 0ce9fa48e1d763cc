namespace Halden.App;

/// <summary>A change to a scene begins. Anybody can ask for a change by raising it with OnlyEvent false.</summary>
public sealed record OnSceneChange(string SceneName, bool OnlyEvent = false);

/// <summary>The new scene is ready.</summary>
public sealed record OnSceneChanged(string SceneName);
