using Halden.Data;

namespace Halden.Ui.Main;

/// <summary>The pages of the main window begin to move.</summary>
public sealed class OnScrollBegin;

/// <summary>They have come to rest on another page.</summary>
public sealed class OnScrollElementChanged;

/// <summary>Asks for the player's attention to a page: its button shakes and shines for some seconds.</summary>
public sealed record OnMainScrollHighlight(MainScrollTabEnum Tab, float Time);
