using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Lays out the instruments of the race HUD. The cars stay visible above y 620, and the road ahead stays free; messages before the
/// start appear in the sky.
/// </summary>
public static class HudTemplate
{
    private static readonly TextStyle
        UnitText = new(24, 600, 80, .06f),
        TractionText = new(22, 700, 80),
        GradeText = new(60, 900, 75, 0, Capitals: true),
        CountText = new(140, 900, 75, -.01f, Capitals: true),
        FinishText = new(208, 900, 75, -.015f);

    public static SceneObject Build()
    {
        var dial = new RpmDial();
        var grade = new FlashText { Role = GradeText };
        var count = new FlashText { Role = CountText, Seconds = .9f, AnimatesReplacements = true };
        var phase = new FlashText { Role = GradeText, Seconds = float.PositiveInfinity };
        var finish = new FlashText { Role = FinishText, Seconds = float.PositiveInfinity }; // a slow rival may still be driving
        return new("HUD")
        {
            new ScreenLayer { IsLive = true },
            new HudViews { StartCount = count },
            new HudShiftingFeedbackView { Message = grade, Dial = dial },
            Veil(),
            RaceInfo(),
            Tachometer(dial, finish),
            Throttle(),
            Start(),
            Nitro(),
            Burnout(),
            Shift(),
            new SceneObject("grade") { Low(660, 524, 600, 64), grade },
            new SceneObject("message") { Place.Centre(224, 64, Align.TopCenter), phase, new HudMessages { Text = phase } },
            new SceneObject("hint") { Place.Centre(152, 64, Align.TopCenter), new DriverHint() }, // after the message, whose dark background reaches this far
            new HudRivalSpeech().Build(Place.OnScreen(64, 620, 568, 144, Align.BottomLeft)),
            News(),
            new SceneObject("finish time") { Low(560, 720, 800, 240), finish },
            new SceneObject("count") { Place.OnScreen(710, 388, 500, 140, Align.Center), count },
        };
    }

    /// <summary>Messages about the race, below the time.</summary>
    private static SceneObject News()
    {
        var (root, template) = (new SceneObject("messages") { Place.Fill(), new Column { Spacing = 12 } }, HudMessageView.Create());
        root.Add(template.Object);
        var feed = new HudMessageFactory { MessagesRoot = root, Template = template };
        return new("news") { Place.OnScreen(64, 148, 360, 260), feed, new HudRaceEvents { Feed = feed }, root };
    }

    /// <summary>Places an instrument relative to the bottom centre, so that those round the dial stay together in a window of any shape.</summary>
    private static RectTransform Low(float x, float y, float width, float height) =>
        Place.OnScreen(x, y, width, height, Align.BottomCenter);

    /// <summary>Darkens the picture behind the times and the distance, so that they are readable in front of lamps.</summary>
    private static SceneObject Veil() => new("veil")
    {
        Place.Across(0, 320),
        new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.72f), Second = Style.Night.WithAlpha(0) },
    };

    private static SceneObject RaceInfo()
    {
        var lanes = new LaneBars();
        var time = new Label { Role = Style.RaceTime };
        var distance = new Label { Role = Style.Title, Align = Align.MiddleRight };
        var surface = new Localized();
        var rain = new SceneObject("rain") { Place.Size(40, 40), new Image { Sprite = Icon.Rain, Color = Style.Nitro } };
        var content = new SceneObject("content")
        {
            Place.Fill(),
            new SceneObject("ground") { Place.OnScreen(-16, -16, 400, 192), new TextBackdrop() },
            new SceneObject("other ground") { Place.OnScreen(1576, -8, 392, 176), new TextBackdrop() },
            new SceneObject("time") { Place.OnScreen(64, 32, 360, 96), time },
            new SceneObject("lanes") { Place.OnScreen(480, 32, 960, 112), lanes },
            new SceneObject("distance")
            {
                Place.OnScreen(1496, 40, 360, 48),
                new Row { Align = Align.MiddleRight, Spacing = 20 },
                rain,
                new SceneObject("length") { distance },
            },
            new SceneObject("surface")
            {
                Place.OnScreen(1496, 96, 360, 28),
                new Label { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight },
                surface,
            },
        };
        return new("race info")
        {
            new HudRaceInfoView
            {
                Content = content, TimeText = time, DistanceText = distance, RainIcon = rain, SurfaceText = surface, Lanes = lanes,
            },
            content,
        };
    }

    private static SceneObject Tachometer(RpmDial dial, FlashText finishTime)
    {
        var fade = new UiGroup();
        var slide = new SlideFade { Group = fade };
        var speed = new Label { Role = Style.Speed, Align = Align.Center };
        var unit = new Localized();
        var traction = new SceneObject("traction")
        {
            Low(904, 722, 112, 32),
            new Row { Align = Align.Center, Spacing = 10 },
            new SceneObject("icon") { Place.Size(24, 24), new Image { Sprite = Icon.Traction, Color = Style.Wait } },
            new SceneObject("text") { new Label { Text = "TC", Role = TractionText, Color = Style.Wait } },
        };
        var root = new SceneObject("dial and figures")
        {
            new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero, Pivot = new(.5f, 0) }, // shrinks towards the window's edge
            fade,
            slide,
            new SceneObject("dial") { Low(740, 618, 440, 440), dial },
            traction,
            new SceneObject("speed") { Low(840, 762, 240, 112), speed },
            new SceneObject("unit") { Low(900, 873, 120, 28), new Label { Role = UnitText, Color = Style.SecondText, Align = Align.Center }, unit },
            new HudGearPanelView().Build(Low(820, 922, 280, 96)),
        };
        return new("tachometer")
        {
            new HudTachometerView { Root = root, Dial = dial, SpeedText = speed, SpeedUnitsText = unit, TractionControl = traction },
            new HudAnimationView { Tachometer = slide, FinishTime = finishTime },
            root,
        };
    }

    private static SceneObject Shift()
    {
        var button = new RoundButton { Icon = Icon.Shift };
        return new("shift")
        {
            Low(1236, 822, 176, 220),
            new HudGearView { GearButton = button },
            KeyButton(button, "lbl_shift_btn", Key.Return, PadButton.South, "Enter", Key.Up),
        };
    }

    private static SceneObject Nitro()
    {
        var button = new RoundButton { Icon = Icon.Nitro, IsMain = false, Color = Style.Nitro };
        return new("nitro")
        {
            Low(508, 822, 176, 220),
            new HudNitroView { NitroButton = button, TimeToValue = .15f },
            KeyButton(button, "lbl_nitro_btn", Key.N, PadButton.West, "N"),
        };
    }

    private static SceneObject Throttle()
    {
        var button = new RoundButton { Icon = Icon.Pedal };
        var trigger = new PointerTrigger();
        var slider = new ThrottleSlider();
        var keys = new PointerTrigger();
        var place = KeyButton(button, "lbl_throttle_btn", Key.Space, PadButton.RightShoulder, "Space");
        place.Find("button")!.Add(trigger);
        place.Find("button")!.Get<Hotkey>()!.TakesHeldKey = true;
        var cap = place.Find("key")!.Get<KeyCap>()!;
        (cap.IsTrigger, cap.IsRequired) = (true, true); // the shoulder button works, too, but only the trigger is analogue
        return new("throttle")
        {
            Low(1460, 822, 176, 220),
            new HudAcceleratorView { AccelButton = button, AccelTrigger = trigger, Slider = slider, SliderKeys = keys },
            place,
            new SceneObject("slider")
            {
                Place.At(56, -118, 64, 296),
                slider,
                new SceneObject("key") { Place.At(0, 306, 80, 32, Align.TopCenter), new KeyLabel { Text = "Space", PadButton = PadButton.RightShoulder, IsTrigger = true } },
                new SceneObject("keys") { Place.Fill(), keys, new Hotkey { Key = Key.Space, PadButton = PadButton.RightShoulder, TakesHeldKey = true } },
            },
        };
    }

    private static SceneObject Start()
    {
        var button = new RoundButton { Icon = Icon.Flag };
        var trigger = new PointerTrigger();
        var place = KeyButton(button, "lbl_go", Key.Return, PadButton.South, "Enter", Key.Up);
        place.Find("button")!.Add(trigger);
        return new("start") // where the shift button will be
        {
            Low(1236, 822, 176, 220),
            new HudStartView { StartButton = button, StartTrigger = trigger },
            place,
        };
    }

    private static SceneObject Burnout()
    {
        var message = new FlashText { Role = GradeText };
        var heat = new RoundButton { Icon = Icon.Tyre, IsMain = false, Color = Style.Wait };
        var seconds = new RoundButton { IsMain = false, Color = Style.Text };
        return new("burnout")
        {
            new HudBurnoutView { Heat = heat, Countdown = seconds, GripMessage = message },
            new SceneObject("heat") { Low(508, 822, 176, 176), heat },
            new SceneObject("grip") { Place.OnScreen(660, 296, 600, 64, Align.TopCenter), message }, // below the hint and the name of the phase
            new SceneObject("seconds") { Low(1236, 822, 176, 176), seconds }, // where the shift button will be; above the dial it would cover the car
        };
    }

    /// <summary>Creates a round button, with the key that presses it below.</summary>
    /// <param name="altKey">Works as well, but is not shown.</param>
    private static SceneObject KeyButton(RoundButton button, string text, Key key, PadButton padButton, string keyName, Key altKey = Key.None) => new("place")
    {
        Place.Fill(),
        new SceneObject("button")
        {
            Place.Across(0, 176), button, new Localized(text), new Hotkey { Key = key, PadButton = padButton }, new Hotkey { Key = altKey },
        },
        new SceneObject("key") { Place.Across(188, 32), new KeyCap { Text = keyName, PadButton = padButton, Button = button } },
    };
}
