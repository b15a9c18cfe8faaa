using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A value between minus and plus buttons that repeat while they are held. The value can be any content, such as an icon with
/// a number.
/// </summary>
public static class Stepper
{
    private const float ButtonSize = 64, Gap = 12;

    /// <param name="place">64 high.</param>
    public static SceneObject Build(RectTransform place, UIPressAndHoldButton less, UIPressAndHoldButton more, SceneObject amount) => new("stepper")
    {
        place,
        Step("less", Align.MiddleLeft, Icon.Minus, less),
        new SceneObject("amount") { Place.Fill(ButtonSize + Gap, 0, ButtonSize + Gap), new Panel { Role = Style.Field }, amount },
        Step("more", Align.MiddleRight, Icon.Plus, more),
    };

    /// <summary>Builds a stepper for a plain number.</summary>
    public static SceneObject Build(RectTransform place, UIPressAndHoldButton less, UIPressAndHoldButton more, Label number)
    {
        (number.Role, number.Align) = (Style.MediumAmount, Align.Center);
        return Build(place, less, more, new SceneObject("number") { Place.Fill(), number });
    }

    private static SceneObject Step(string name, Align side, Icon icon, UIPressAndHoldButton hold) =>
        new(name) { Place.At(0, 0, ButtonSize, ButtonSize, side), new Button { Role = Style.Tool, Icon = icon }, hold };
}
