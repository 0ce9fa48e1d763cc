using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>The pages of the main window that features can jump to.</summary>
public enum MainScrollTabEnum
{
    [DataName("shop")] Shop,
    [DataName("inventory")] Inventory,
    [DataName("home")] Home,
    [DataName("pve")] Survival,
}
