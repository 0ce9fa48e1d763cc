namespace Halden.Ui.Carousel;

/// <summary>Asks for more data, and not again until the owner has ended the refresh.</summary>
public interface IPullOnRefreshStrategy
{
    event Action? onRefresh;

    bool isRefreshing { get; }

    /// <summary>The list has been scrolled.</summary>
    void Update();
    void EndRefreshing();
}
