using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A tile that opens a part of the look, 210×128: the icon, name and current colour of the part.</summary>
public sealed class CustomizeTile : UiComponent
{
    private readonly Label _title = new() { Role = Style.TileTitle, Fit = TextFit.Shrink };
    private readonly Panel _disc = new() { CatchesPointer = false };
    private readonly SceneObject _lock = new("lock", active: false) { Place.At(162, 26, 28, 28), new Image { Sprite = Vantra.Ui.Icon.Lock } };

    public Button Button { get; } = new() { Role = Style.Tile };
    public Image Icon { get; } = new();

    public SceneObject Build(RectTransform? place = null) => new("part")
    {
        place ?? Place.Size(210, 128), this, Button,
        new SceneObject("icon") { Place.At(20, 20, 40, 40), Icon },
        new SceneObject("title") { Place.At(20, 76, 172, 40), _title, new Localized() },
        new SceneObject("colour") { Place.At(158, 24, 32, 32), _disc }, _lock,
    };

    /// <param name="title">Localization key.</param>
    public void Repaint(Sprite? icon, string title, Color? color = null, bool isLocked = false, bool isAvailable = true, bool isChosen = false)
    {
        Icon.Sprite = icon;
        _title.Localize(title);
        _disc.Object.SetActive(color is not null && !isLocked);
        if (color is { } shown) _disc.Role = new() { Fill = shown.WithAlpha(1), Radius = 16, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.25f) };
        _lock.SetActive(isLocked);
        _title.OwnColor = isLocked ? Style.QuietText : null;
        Icon.OwnColor = isChosen ? Style.Go : _title.OwnColor;
        Button.IsChosen = isChosen;
        Button.IsInteractable = isAvailable;
    }
}
