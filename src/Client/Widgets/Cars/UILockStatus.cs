using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Darkens a tile or card and shows a lock with the reason. Hidden at first; add it last, so that it covers the other parts.</summary>
public sealed class UILockStatus : UiComponent
{
    public Label Label { get; } = new() { Role = Style.TinyAmount, Fit = TextFit.Shrink };

    /// <param name="reason">Position of the reason.</param>
    public SceneObject Build(RectTransform reason, float discY = -31) => new("lock", active: false)
    {
        this,
        new SceneObject("reason") { reason, Label, new Localized() },
        new SceneObject("night") { Place.Fill(), new Image { Color = Style.Night.WithAlpha(.62f), Radius = 12 } },
        LockDisc(Place.At(0, discY, 56, 56, Align.Center)),
    };

    public static SceneObject LockDisc(RectTransform place) => new("disc")
    {
        place, new Panel { Role = Disc, CatchesPointer = false },
        new SceneObject("icon") { Place.Middle(28, 28), new Image { Sprite = Icon.Lock, Color = Style.Text } },
    };

    public void Show(string text)
    {
        Label.Localize(text);
        Object.SetActive(true);
    }

    private static readonly BoxStyle Disc = new() { Fill = Style.Raised, Radius = 28, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.10f) };
}
