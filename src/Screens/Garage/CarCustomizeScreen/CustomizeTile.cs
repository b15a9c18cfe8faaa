using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Leads to a part of the look, 210×128: its icon and name, and the colour that the car wears there.</summary>
public sealed class CustomizeTile : UiComponent
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Panel Disc { get; private set; } = null!;
    [Authored] public SceneObject Lock { get; private set; } = null!;

    public SceneObject Build(RectTransform? place = null)
    {
        (Button, Icon, Title, Disc) = (new() { Role = Style.Tile }, new(), new() { Role = Style.TileTitle, Fit = TextFit.Shrink }, new() { CatchesPointer = false });
        Lock = new("lock", active: false) { Place.At(162, 26, 28, 28), new Image { Sprite = Vantra.Ui.Icon.Lock } };
        return new("part")
        {
            place ?? Place.Size(210, 128), this, Button,
            new SceneObject("icon") { Place.At(20, 20, 40, 40), Icon },
            new SceneObject("title") { Place.At(20, 76, 172, 40), Title, new Localized() },
            new SceneObject("colour") { Place.At(158, 24, 32, 32), Disc }, Lock,
        };
    }

    /// <param name="title">A key.</param>
    public void Repaint(Sprite? icon, string title, Color? color = null, bool isLocked = false, bool isAvailable = true, bool isChosen = false)
    {
        Icon.Sprite = icon;
        Title.Localize(title);
        Disc.Object.SetActive(color is not null && !isLocked);
        if (color is { } shown) Disc.Role = new() { Fill = shown.WithAlpha(1), Radius = 16, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.25f) };
        Lock.SetActive(isLocked);
        Title.OwnColor = isLocked ? Style.QuietText : null;
        Icon.OwnColor = isChosen ? Style.Go : Title.OwnColor;
        Button.IsChosen = isChosen;
        Button.IsInteractable = isAvailable;
    }
}
