using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A tile for a customization with a picture, such as a body kit, rim or paint, and its price or a mark if it is installed:
/// <code>ImageCustomizeItem tile = new(); … tile.Build(Place.Size(210, 168), isNamed: true) … tile.Repaint("Body kit", price);</code>
/// The caller loads the picture, which is tinted with its colour.
/// </summary>
public sealed class ImageCustomizeItem : UiComponent
{
    private const float Edge = 4, Foot = 48, NamedFoot = 74;

    private Label? _title;
    private readonly UIPrice _price = new();
    private SceneObject _installed = null!;

    public Button Button { get; } = new() { Role = Style.Tile };
    public RawImage Picture { get; } = new() { Radius = 10 };

    public SceneObject Build(RectTransform place, bool isNamed = false)
    {
        _installed = new("installed", active: false)
        {
            Line(), new Row { Spacing = 8 },
            new SceneObject("tick") { Place.Size(22, 22), new Image { Sprite = Icon.Check, Color = Style.Good } },
            new SceneObject("word") { new Label { Role = Style.TinyAmount, Color = Style.Good }, new Localized(LocalizationKey.WorkshopStatusInstalled) },
        };
        var tile = new SceneObject("tile")
        {
            place, this, Button,
            new SceneObject("picture") { Place.Fill(Edge, Edge, Edge, isNamed ? NamedFoot : Foot), Picture },
            _price.Build(Line(), Style.TinyAmount), _installed,
        };
        if (!isNamed) return tile;
        _title = new() { Role = Style.MessageText, Fit = TextFit.Shrink };
        tile.Add(new SceneObject("title") { Place.At(16, 38, place.SizeDelta.X - 32, 34, Align.BottomLeft), _title });
        return tile;

        RectTransform Line() => Place.At(16, 10, place.SizeDelta.X - 32, 28, Align.BottomLeft);
    }

    /// <param name="price">Null for an installed item.</param>
    public void Repaint(string title, ItemAmount? price, bool isChosen = false)
    {
        if (_title.Exists()) _title.Text = title;
        _price.Object.SetActive(price is not null);
        _installed.SetActive(price is null);
        if (price is not null) _price.Display(price);
        Button.IsChosen = isChosen;
    }
}
