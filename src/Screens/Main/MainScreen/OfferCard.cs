using QVX.UI.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The offer for new drivers, 436×184. All of it leads to the shop, where it is sold.</summary>
public sealed class OfferCard : UiComponent
{
    private static readonly BoxStyle PriceTag = new() { Fill = Style.Text, Radius = 8, IsSlanted = true };

    private SceneObject _content = null!;
    private readonly Label _title = new() { Role = Style.NarrowHeadline, Color = Style.Text, Fit = TextFit.Shrink };
    private readonly UIPrice _price = new() { ColorAvailable = Style.Ink, ColorUnavailable = Style.Ink };

    public UIPrice Gift { get; } = new() { ColorAvailable = Style.Text };

    public required OffersWidget Widget { get; init; }

    public SceneObject Build(RectTransform place)
    {
        _content = new("offer")
        {
            new SceneObject("title") { Place.At(28, 52, 380, 56), _title, new Localized() },
            Gift.Build(Place.At(28, 122, 180, 40), Style.SmallAmount),
            new SceneObject("price") { Place.At(276, 114, 132, 48), new Panel { Role = PriceTag, CatchesPointer = false }, _price.Build(Place.Fill(), Style.SmallAmount, Align.Center) },
        };
        return new("offers")
        {
            place, this, Widget, new Button { Role = Style.Bare },
            new SceneObject("fill")
            {
                new Gradient { Stops = [new(0, Color.Parse("#7C1B5B")), new(.5f, Color.Parse("#3A2A86")), new(1, Color.Parse("#10214F"))], Radius = 12 },
            },
            new SceneObject("caption") { Place.At(28, 22, 380, 28), new Label { Role = Style.PanelCaption, Color = Style.Text }, new Localized("lbl_menu_offer") },
            _content,
        };
    }

    /// <param name="offer">Null while the shop has not answered.</param>
    public void Repaint(ShopItemModel? offer)
    {
        Widget.Repaint();
        _content.SetActive(offer is not null);
        if (offer is null) return;
        _title.Localize(offer.Title ?? "");
        Gift.DisplayAmount(offer.CountItem, offer.Count);
        _price.Display(offer.Price);
    }
}
