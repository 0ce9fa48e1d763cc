namespace Halden.Services.Localization;

/// <summary>The label for a plain text. The engine has one element for plain and rich texts, so nothing differs.</summary>
public sealed class LocalizedEngineTextLabel(string key) : LocalizedLabel(key);
