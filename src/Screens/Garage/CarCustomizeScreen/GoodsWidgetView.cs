using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The total price of all changes, right-aligned, with an amount for each currency. Numbers count up or down to a new total.</summary>
public sealed class GoodsWidgetView : UiComponent
{
    private const float CountSeconds = .4f;

    private readonly UIPool<UIPrice> _poolPriceItems = new();
    private ItemArray _from = [], _total = [];
    private double _since = double.NegativeInfinity;

    public SceneObject Build(RectTransform place) => new("total")
    {
        place, this, new Row { Spacing = 20, Align = Align.MiddleRight }, _poolPriceItems.First(static () => new UIPrice().Build(Place.Size(), Style.SmallAmount)),
    };

    /// <returns>Whether the player can pay all of it.</returns>
    public bool Repaint(ItemArray total)
    {
        if (!total.SequenceEqual(_total))
        {
            (_from, _total) = (_total, total.DeepCopy());
            _since = Object.ActiveInHierarchy ? GameTime.UnscaledNow : double.NegativeInfinity;
        }
        Show();
        return Services.User.Inventory?.ContainsItemsArray(total) == true;
    }

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_since)) Show();
    }

    private void Show()
    {
        var share = (decimal)Ease.Out.At((float)Math.Min(1, (GameTime.UnscaledNow - _since) / CountSeconds));
        if (share == 1) _since = double.NegativeInfinity;
        if (_total is []) _poolPriceItems.Rebuild([CarCustomizeScreenModel.Free], static (price, free, _) => price.Display(free));
        else _poolPriceItems.Rebuild(_total, (price, amount, _) =>
        {
            var from = _from.GetAmount(amount.Item);
            price.Display(amount.Item, share == 1 ? amount.Amount : Math.Round(from + (amount.Amount - from) * share));
        });
    }
}
