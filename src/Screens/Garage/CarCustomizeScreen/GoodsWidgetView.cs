using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What all changes cost together, an amount for each currency, at the right of its line.</summary>
public sealed class GoodsWidgetView : UiComponent
{
    private readonly UIPool<UIPrice> _poolPriceItems = new();

    [Authored] public UIPrice PriceItem { get; private set; } = null!;

    public SceneObject Build(RectTransform place) => new("total")
    {
        place, this, new Row { Spacing = 20, Align = Align.MiddleRight }, (PriceItem = new()).Build(Place.Size(), Style.SmallAmount),
    };

    /// <returns>Whether the player can pay all of it.</returns>
    public bool Repaint(ItemArray total)
    {
        _poolPriceItems.Rebuild(total, PriceItem, static (price, amount, _) => price.Display(amount));
        return Services.Player.Inventory?.ContainsItemsArray(total) == true;
    }
}
