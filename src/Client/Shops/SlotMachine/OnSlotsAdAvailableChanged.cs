namespace Halden.Shops.SlotMachine;

/// <summary>The server has said anew whether the toy machine offers a film.</summary>
public sealed class OnSlotsAdAvailableChanged;
