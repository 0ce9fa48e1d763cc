using Engine;

namespace Halden.Scenarios;

/// <summary>A window that shows lessons where its items are.</summary>
public interface IUILocator
{
    string LocatorId { get; }
    /// <summary>Scrolls to an item.</summary>
    void JumpTo(string id);
    /// <summary>Nothing as long as the item is not there.</summary>
    RectTransform? GetUITarget(string id, string subId);
}
