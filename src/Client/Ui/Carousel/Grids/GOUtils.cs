using Halden.Ui.Carousel.Sources;
using Halden.Ui.Pools;

namespace Halden.Ui.Carousel.Grids;

public static class GOUtils
{
    /// <summary>Gives a window its grid, which is bound from the window's first showing to its end.</summary>
    /// <param name="linePool">Lends <see cref="GridElementsLine"/>s.</param>
    /// <param name="onElementWillHidden">Is never called: a cell hears of its end in its own <c>OnDispose</c>.</param>
    public static GridCarouselPresenter CreateGridViewPresenter(
        ICarouselRootView carouselRootView, IGridDataSource dataSource,
        IPoolAsync<BaseScrollElement> linePool, IPoolAsync<BaseScrollElement> elementPool, GridLineParams gridLineParams,
        Action<BaseScrollElement, int, int> onElementWillShown, Action<BaseScrollElement, int, int>? onElementWillHidden = null)
    {
        var view = carouselRootView.carouselView;
        var factory = SimpleGridElementFactory.CreateMonoCell(
            new LinePool(linePool), elementPool, gridLineParams, view, dataSource, onElementWillShown);
        var presenter = new GridCarouselPresenter(dataSource, factory);
        carouselRootView.carouselRootView.onShow += _ =>
        {
            if (view.CarouselPresenter == presenter) return;
            view.Bind(presenter);
            presenter.Bind(view);
        };
        carouselRootView.carouselRootView.onClosed += _ =>
        {
            view.UnBind();
            presenter.Unbind();
        };
        return presenter;
    }

    sealed class LinePool(IPoolAsync<BaseScrollElement> pool) : IPoolAsync<GridElementsLine>
    {
        public async ValueTask<GridElementsLine> Spawn() => (GridElementsLine)await pool.Spawn();
        public Task Despawn(GridElementsLine instance) => pool.Despawn(instance);
        public void Clear() => pool.Clear();
    }
}
