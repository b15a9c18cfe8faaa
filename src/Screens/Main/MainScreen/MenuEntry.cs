using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An entry of the main menu, 420×72: an icon, a title, and a dot if there is something new.</summary>
public sealed class MenuEntry : UiComponent
{
    public Button Button { get; } = new() { Role = Style.Entry };
    public SceneObject News { get; } = new("news", active: false) { Place.Size(20, 44), new SceneObject("dot") { Place.At(0, 0, 20, 20), new NewsDot() } };
    public Icon Icon { get; private set; } = null!;
    public Image Picture { get; private set; } = null!;

    /// <param name="title">Localization key.</param>
    public SceneObject Build(Icon icon, string title)
    {
        (Icon, Picture) = (icon, new() { Sprite = icon, Color = Style.SecondText });
        return new(title)
        {
            Place.Size(420, 72), this, Button,
            new SceneObject("icon") { Place.At(6, 18, 36, 36), Picture },
            new SceneObject("line")
            {
                Place.At(86, 0, 334, 72), new Row { Spacing = 14 },
                new SceneObject("title") { new Label { Role = Style.MenuEntry, Fit = TextFit.Shrink }, new Localized(title) }, News,
            },
        };
    }

    /// <summary>Shows a lock instead of the icon. The entry can still be pressed, and then says what unlocks it.</summary>
    public void ShowLock(bool isLocked) => Picture.Sprite = isLocked ? Icon.Lock : Icon;
}
