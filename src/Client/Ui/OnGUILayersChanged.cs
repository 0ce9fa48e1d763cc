namespace Halden.Ui;

/// <summary>Windows came, went or changed their place.</summary>
public sealed class OnGUILayersChanged;
