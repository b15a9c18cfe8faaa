using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tabs side by side, of which one is on.</summary>
public sealed class UIShopTabGroup : UiComponent
{
    public List<UIShopTab> Tabs { get; } = [];

    public void Init(ShopScreenPresenter presenter, bool parentTabGroupIsOn)
    {
        foreach (var tab in Tabs) tab.Init(presenter, parentTabGroupIsOn);
    }

    public void TryActivate()
    {
        foreach (var tab in Tabs) tab.Activate();
    }

    /// <summary>Selects the tab of a shop, or that of the featured offers.</summary>
    public void SetDefaultToggleValues(string? shop = null)
    {
        foreach (var tab in Tabs.OrderByDescending(IsDefault)) tab.SetToggleValue(IsDefault(tab));

        bool IsDefault(UIShopTab tab) => tab.ShopTabView is { } view && (shop is null ? view.TabType == TabType.FeaturedDrops : view.ShopName == shop);
    }
}
