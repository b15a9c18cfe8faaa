using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>The template of the finger that points at the three controls of a race, in their places on the HUD.</summary>
internal static class FingerTemplate
{
    private const float Ring = 200, Hand = 140, Middle = 910, HandTop = 668, Dip = 16, Seconds = .6f, Growth = 1.16f;
    private const int OverTheRace = 2;

    private static readonly BoxStyle RingStyle = new() { Radius = Ring / 2, Edge = 6, EdgeTop = Style.Text, EdgeBottom = Style.Text };

    [Address("TutorialFinger")]
    private static SceneObject Template()
    {
        var group = new UiGroup();
        var planimator = new Planimator { States = { Point("Throttle"), Point("Shift"), Point("Nitro") } };
        var content = new SceneObject("content")
        {
            Place.Fill(), group, planimator, Control("Throttle", 1548), Control("Shift", 1324), Control("Nitro", 596),
        };
        content.Find("Nitro")!.Add(new SceneObject("what to do")
        {
            Place.Centre(152, 64, Align.TopCenter),
            new Label { Role = Style.MediumAction, Align = Align.Center }, new Localized("lbl_hint_nitro"),
        });
        content.SetActive(false);
        return new("TutorialFinger") { new Canvas { Order = OverTheRace, TakesPointer = false }, new TutorialFinger { Planimator = planimator, Group = group }, content };
    }

    private static SceneObject Control(string name, float x) => new(name)
    {
        Place.Fill(),
        new SceneObject("ring") { Circle(x), new Panel { Role = RingStyle } },
        new SceneObject("wave") { Circle(x), new UiGroup(), new Panel { Role = RingStyle } },
        new SceneObject("hand")
        {
            Place.OnScreen(x - Hand / 2, HandTop, Hand, Hand, Align.BottomCenter),
            new SceneObject("drawing") { Downwards(), new Image { Sprite = Icon.Hand } },
        },
    };

    private static RectTransform Circle(float x) => Place.OnScreen(x - Ring / 2, Middle - Ring / 2, Ring, Ring, Align.BottomCenter);

    private static RectTransform Downwards()
    {
        var place = Place.Fill();
        place.LocalRotation = Rotation.Euler(0, 0, 180);
        return place;
    }

    /// <summary>The hand dips, and a wave leaves the ring.</summary>
    private static PlanimatorState Point(string control)
    {
        var state = Motion.State(control,
            Motion.Active("Throttle", control == "Throttle"), Motion.Active("Shift", control == "Shift"), Motion.Active("Nitro", control == "Nitro"),
            [new($"{control}/hand", Animated.ShiftY, new Curve(new CurveKey(0, 0), new CurveKey(Seconds / 2, -Dip), new CurveKey(Seconds, 0)))],
            [new($"{control}/wave", Animated.Scale, 1, Growth, Seconds, Ease.Out)],
            [new($"{control}/wave", Animated.Opacity, 1, 0, Seconds, Ease.Out)]);
        state.Loop = true;
        return state;
    }
}
