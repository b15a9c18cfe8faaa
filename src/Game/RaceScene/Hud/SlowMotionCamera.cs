using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Two dark bars across the picture during slow motion, when the player has no control.</summary>
public sealed class SlowMotionCamera : BaseScreen<SlowMotionCamera>
{
    private const float Height = 40, Seconds = .25f;

    [Address("Screens/SlowMotionCamera")]
    private static SceneObject Template() => new("SlowMotion")
    {
        new SlowMotionCamera { Options = { DontCreateInTheStack = true } },
        new ScreenLayer { TakesPointer = false },
        Motion.ShowAndHide(Seconds, Motion.Slide("above", new(0, Height)), Motion.Slide("below", new(0, -Height))),
        new SceneObject("above") { Place.Across(0, Height), new UiGroup(), Bar() },
        new SceneObject("below")
        {
            new RectTransform { AnchorMin = default, AnchorMax = new(1, 0), AnchoredPosition = new(0, Height / 2), SizeDelta = new(0, Height) }, new UiGroup(), Bar(),
        },
    };

    private static Panel Bar() => new() { Role = BoxStyle.Flat(Color.Black), CatchesPointer = false };
}
