using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The offers of one shop of the marketplace, in a grid that scrolls.</summary>
public sealed class ShopTabView : UiComponent
{
    private readonly UIPool<ShopItemView> _shopItems = new();
    private IShopOfferHandler _presenter = null!;

    public ScrollView Scroll => Get<ScrollView>()!;

    /// <summary>The name of a shop on one back end.</summary>
    public readonly record struct EnvShopName(string Environment, string ShopName);

    public required EnvShopName[] ShopNames { get; init; }
    public required TabType TabType { get; init; }

    public string ShopName => GetCurrentEnvShopName(AppConfig.Environment);

    /// <summary>The card with the pointer or the focus. Only its price is lime, so that the player sees what a key press would buy.</summary>
    public ShopItemView? Focused { get; private set; }

    private IEnumerable<ShopItemView> Cards => Enumerable.Range(0, _shopItems.Count).Select(i => _shopItems[i]).Where(static card => card.Object.ActiveSelf);

    /// <param name="card">Creates a card, including its size.</param>
    /// <param name="columns">As many as the width holds.</param>
    public SceneObject Build(float y, Func<SceneObject> card, int columns)
    {
        var first = _shopItems.First(() =>
        {
            var made = card();
            var view = made.Get<ShopItemView>()!;
            view.InfoButton.IsSkippedByKeys = true; // the focus moves from card to card
            made.Add(new OfferFocus { View = this, Card = view });
            return made;
        });
        var shop = ScrollList.Build(
            ShopNames[0].ShopName, Place.OnScreen(290, y, 1566, 1032 - y).StretchDown(), new Mask { Room = 24, FadeLength = 64 },
            new Grid { Columns = columns, CellSize = ((RectTransform)first.Transform).SizeDelta, Spacing = 16, RowSpacing = 16 }, first);
        shop.SetActive(false);
        shop.Add(this);
        return shop;
    }

    /// <exception cref="InvalidOperationException">The template has no shop name for the environment.</exception>
    public string GetCurrentEnvShopName(string environment)
    {
        foreach (var known in (string[])[environment, "dev"])
            if (Array.Find(ShopNames, name => name.Environment == known) is { ShopName: { } name }) return name;
        throw new InvalidOperationException("Can't find shop name for env: dev");
    }

    public void Init(IShopOfferHandler presenter) => _presenter = presenter;

    public void PrepareRepaint() => Object.SetActive(false);

    public void Repaint(List<ShopItemModel> items)
    {
        Object.SetActive(true);
        _shopItems.Rebuild(items, (card, item, _) =>
        {
            card.Repaint(item, TabType);
            card.InfoButton.IsSkippedByKeys = card.BuyButton.IsInteractable; // the details of what the player cannot afford yet stay reachable
        }, (card, _) => card.Setup(_presenter));
        if (Focused is { Object.ActiveSelf: true } focused && (focused.BuyButton.IsInteractable || focused.InfoButton.IsSelected)) return;
        Focus(Cards.FirstOrDefault(static card => card.BuyButton.IsInteractable) ?? Cards.FirstOrDefault(card => card == Focused) ?? Cards.FirstOrDefault());
    }

    public void ScrollToStart() => Scroll.Position = Vector2.UnitY;

    public void Focus(ShopItemView? focused)
    {
        Focused = focused;
        foreach (var card in Cards) card.BuyButton.Role = card == focused && card.BuyButton.IsInteractable ? Style.Primary : Style.Secondary;
    }
}
