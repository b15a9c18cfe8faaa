using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A message that closes itself: <c>InfoPopup.Open("lbl_notenoughcurrency")</c>. The player goes on using the page below. It stays for the
/// length of its "Show" animation. A press closes it earlier, but not before the player has had time to read it.
/// </summary>
public sealed class InfoPopup : BaseScreen<InfoPopup>
{
    private const float VisibleSeconds = 2.5f, HideSeconds = .16f;
    private const int MovedFrames = 20; // frames of the show animation in which the message moves in

    private double _minTimeOpen;

    public float DelayBeforeClose { get; init; } = 1;
    public Label MessageLabel { get; } = new() { Role = Style.MessageText, Wraps = true };

    /// <summary>Shows a message, replacing a previous one.</summary>
    public static void Open(string message, params object?[] substitutions)
    {
        var popup = Screen;
        popup._minTimeOpen = GameTime.UnscaledNow + popup.DelayBeforeClose;
        popup.MessageLabel.Localize(message, substitutions);
        popup.Object.SetActive(false); // so that it appears again if the previous message is still visible
        Open().Forget();
    }

    protected override void Update()
    {
        if (!IsHiding && (Planimator is { Playing: false } || Input.AnyWentDown && GameTime.UnscaledNow > _minTimeOpen)) SetActive(false).Forget();
    }

    [Address("Screens/InfoPopup")]
    private static SceneObject Template() => new InfoPopup { Options = { DontCreateInTheStack = true } }.Build();

    private SceneObject Build()
    {
        var show = Motion.State(ShowAnimation, Motion.Slide("message", new(0, 32)), Motion.Active("message", true, VisibleSeconds));
        show.AnimSounds = [new() { Audio = "message" }];
        return new("Info")
        {
            this,
            new Planimator
            {
                States =
                {
                    show,
                    new() { Name = HideAnimation, Animation = show.Animation, IgnoreTimeScale = true, RangeStart = MovedFrames, RangeEnd = 0, RangeDuration = HideSeconds },
                },
            },
            new SceneObject("message")
            {
                Place.OnScreen(660, 128, 600, 0, Align.TopCenter),
                new UiGroup { FadesAsOne = true },
                new Panel { Role = Style.Popup },
                new Row { Padding = new(24, 24, 24, 24), Spacing = 18 },
                new FitContent(),
                new SceneObject("icon") { Place.Size(36, 36), new Image { Sprite = Icon.Info, Color = Style.SecondText } },
                new SceneObject("text") { Place.Size(width: 498), MessageLabel, new Localized() },
            },
        };
    }
}
