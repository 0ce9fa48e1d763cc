using Engine;
using Halden.Data;
using Halden.Ui.Main;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop;

/// <summary>The shop as a page of the main window, which scrolls it.</summary>
[Template("bank_shop")]
public sealed class BankShopView : BankShopBaseView
{
    const float pageTurnSeconds = .2f;

    [ZInject] readonly MainPresenter mainPresenter = null!;

    /// <param name="subId">An offer's id for its tile or banner, a group's for its header or timer.</param>
    public RectTransform? GetUITarget(string id, string subId) =>
        offerViews.GetValueOrDefault(subId)?.Rect ?? headerViews.GetValueOrDefault(subId)?.Rect
        ?? specialViews.GetValueOrDefault(subId)?.Rect ?? timerViews.GetValueOrDefault(subId)?.Rect;

    public override Tween? CreateJumpSequence(RectTransform target)
    {
        var scroll = mainPresenter.DoVerticalScroll(target, 100, 200);
        return mainPresenter.IsTab(MainScrollTabEnum.Shop) ? scroll : scroll?.Delay(pageTurnSeconds);
    }

    protected override Component Build()
    {
        list.Pad(32, 148, 32, 234).Width(1080).Pin(.5f, 1).Rect.Pivot = new(.5f, 1);
        Object.Add(new VerticalMainScroll(list));
        return Layers(list);
    }
}
