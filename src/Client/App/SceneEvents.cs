namespace Halden.App;

/// <summary>A change to a scene begins; raised by anybody else, with OnlyEvent false, it asks for the change.</summary>
public sealed record OnSceneChange(string SceneName, bool OnlyEvent = false);

/// <summary>The scene stands.</summary>
public sealed record OnSceneChanged(string SceneName);
