using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An entry of the main menu, 72 high: an icon, a title, and a dot if there is something new.</summary>
public sealed class MenuEntry : UiComponent, IHasContentSize
{
    private const float SmallestWidth = 420, TitleLeft = 86, RightPadding = 24;

    private readonly Row _line = new() { Spacing = 14 };

    public Button Button { get; } = new() { Role = Style.Entry };
    public SceneObject News { get; } = new("news", active: false) { Place.Size(20, 44), new SceneObject("dot") { Place.At(0, 0, 20, 20), new NewsDot() } };
    public Icon Icon { get; private set; } = null!;
    public Image Picture { get; private set; } = null!;

    /// <summary>The button's width. It includes the whole title: otherwise, presses on the end of a long one would have no effect.</summary>
    public float ContentWidth => MathF.Max(SmallestWidth, TitleLeft + _line.ContentWidth + RightPadding);
    public float ContentHeight(float width) => 72;

    /// <param name="title">Localization key.</param>
    public SceneObject Build(Icon icon, string title)
    {
        (Icon, Picture) = (icon, new() { Sprite = icon, Color = Style.SecondText });
        return new(title)
        {
            Place.Size(height: 72), this, Button,
            new SceneObject("icon") { Place.At(6, 18, 36, 36), Picture },
            new SceneObject("line")
            {
                Place.At(TitleLeft, 0, SmallestWidth - TitleLeft, 72), _line,
                new SceneObject("title") { new Label { Role = Style.MenuEntry, Fit = TextFit.Shrink }, new Localized(title) }, News,
            },
        };
    }

    /// <summary>Shows a lock instead of the icon. The entry can still be pressed, and then says what unlocks it.</summary>
    public void ShowLock(bool isLocked) => Picture.Sprite = isLocked ? Icon.Lock : Icon;
}
