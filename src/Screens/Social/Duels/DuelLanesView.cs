using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What both kinds of duels show before the race: the two lanes, the state of the duel between them, and the buttons to leave.</summary>
public sealed class DuelLanesView : UiComponent
{
    private const string Found = "Found";

    private readonly SceneObject _versus = new("versus")
    {
        Place.OnScreen(742, 330, 436, 150), new Planimator { States = { Motion.State(Found, Motion.Pop("text", from: .7f, seconds: .42f)) } },
        new SceneObject("text") { new UiGroup(), new Label { Role = Style.Headline with { Size = 124 }, Align = Align.Center }, new Localized("lbl_duel_vs") },
    };

    public LaneCard Player { get; } = new();
    public LaneCard Opponent { get; } = new();
    public PvpDuelsTimersSwitch TimersSwitch { get; } = new();

    /// <summary>Between the lanes.</summary>
    public SceneObject Middle { get; private set; } = null!;
    public Button BackButton { get; } = new() { Role = Style.Tool, Icon = Icon.Back };
    public Label Status { get; } = new() { Role = Style.Headline, Align = Align.Center, HasMarkup = false, Fit = TextFit.Shrink };
    public Label StatusDetail { get; } = new() { Role = Style.PopupBody, Color = Style.SecondText, Align = Align.Center, HasMarkup = false, Fit = TextFit.Shrink };
    public Button CancelButton { get; } = new();
    public SceneObject Waiting { get; } = new("waiting") { Place.OnScreen(804, 912, 312, 88), new LoadingIndicator() };

    /// <summary>Adds all parts to a screen. Whatever else belongs between the lanes goes into <see cref="Middle"/>.</summary>
    public SceneObject Build(SceneObject screen, string titleKey)
    {
        Middle = new("middle") { Place.Fill(), TimersSwitch.Build(Place.OnScreen(872, 316, 176, 176)), _versus };
        screen.Add(this);
        return screen.With(
            new SceneObject("night") { Place.Fill(), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.2f)) } },
            new SceneObject("head")
            {
                Place.Across(0, 200), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.8f), Second = Style.Night.WithAlpha(0) },
            },
            new SceneObject("foot")
            {
                Place.Fill(top: 700),
                new Gradient { IsUpright = true, First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.95f) },
            },
            new SceneObject("way")
            {
                Place.OnScreen(64, 24, 1000, 64), new Row { Spacing = 32 }, new SceneObject("back") { Place.Size(64, 64), BackButton },
                new SceneObject("title") { Place.Size(860, 64), new Label { Role = Style.Title, Fit = TextFit.Shrink }, new Localized(titleKey) },
            },
            Player.Build(Place.OnScreen(64, 144, 662, 520), isRival: false), Opponent.Build(Place.OnScreen(1194, 144, 662, 520), isRival: true),
            Middle,
            new SceneObject("status") { Place.OnScreen(310, 744, 1300, 80), Status, new Localized() },
            new SceneObject("detail") { Place.OnScreen(310, 832, 1300, 40, Align.TopCenter), StatusDetail, new Localized() },
            new SceneObject("cancel") { Place.OnScreen(804, 912, 312, 88), CancelButton, new Localized("lbl_cancel_btn") }, Waiting);
    }

    public void ShowStatus(string key, string detailKey, params object?[] arguments)
    {
        Status.Localize(key, arguments);
        StatusDetail.Localize(detailKey, arguments);
    }

    /// <summary>Shows the search, which can be left without a confirmation.</summary>
    public void ShowSearch()
    {
        Player.ShowPlayer();
        Opponent.Light(isLit: false);
        ShowStatus("lbl_duel_search", "lbl_duel_search_desc");
        ShowExitButtons(canLeave: true, isWaiting: false, canCancel: true);
        TimersSwitch.Object.SetActive(true);
        _versus.SetActive(false);
    }

    /// <param name="canLeave">Whether to show the button that leads back.</param>
    /// <param name="canCancel">Whether to show the large button that cancels the search; it keeps the focus while it is shown.</param>
    public void ShowExitButtons(bool canLeave, bool isWaiting, bool canCancel = false)
    {
        BackButton.Object.SetActive(canLeave);
        CancelButton.Object.SetActive(canCancel);
        Waiting.SetActive(isWaiting);
    }

    public void ShowVersus()
    {
        if (_versus.ActiveSelf) return;
        TimersSwitch.Object.SetActive(false);
        _versus.SetActive(true);
        _versus.Get<Planimator>()!.Play(Found);
    }
}
