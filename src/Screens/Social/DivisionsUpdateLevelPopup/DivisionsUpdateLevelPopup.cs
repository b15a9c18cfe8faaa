using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>After a race for points: what it did to the player's level.</summary>
public sealed class DivisionsUpdateLevelPopup
    : ScreenPresenter<DivisionsUpdateLevelPopup, DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupView, DivisionsUpdateLevelPopupPresenter>
{
    /// <param name="rewards">Of the race, which the player has already.</param>
    /// <param name="onClosed">When the popup has gone.</param>
    public static void Open(ItemArray rewards, Action? onClosed) => Show(rewards, onClosed).Forget();

    protected override async Task AsyncActivate()
    {
        View!.Continue.SetAction(Presenter.OnContinueButton);
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.Continue);
    }

    protected override void OnLeftStack() => Presenter.GoOn().Forget();

    private static async Task Show(ItemArray rewards, Action? onClosed)
    {
        var presenter = GetPresenter();
        presenter.Setup(Services.Player.CurrentCarBalance?.CarClass, rewards, onClosed);
        await Open();
        presenter.Model.DoAnimate = true;
        Screen.StartRepaintAsync();
    }

    [Address("Screens/DivisionsUpdateLevelPopup")]
    private static SceneObject Template()
    {
        Label title = new() { Role = Style.Title, Align = Align.Center, Fit = TextFit.Shrink }, change = new() { Role = Style.Figure, Align = Align.MiddleRight };
        SubdivisionIconView before = new(), now = new(), same = new();
        SubdivisionNameView rank = new();
        SubdivisionScoreView score = new();
        SubdivisionProgressView progress = new();
        Button next = new() { Role = Style.Primary, EndIcon = Icon.Forward };
        Planimator planimator = new() { States = { Motion.State("Promotion", Motion.Fade("before"), Motion.Fade("arrow", .1f), Motion.Reward("now", .15f)) } };
        SceneObject old = new("before") { new UiGroup(), before.Build(214, 180, 120) }, current = new("now") { new UiGroup(), now.Build(474, 132, 200) };
        before.Object.Get<UiGroup>()!.Opacity = .5f;
        SceneObject promoted = new("promoted", active: false)
        {
            Place.Fill(), planimator, old, current,
            new SceneObject("arrow") { Place.At(388, 220, 40, 40), new UiGroup(), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
        };
        SceneObject stayed = new("stayed") { Place.Fill(), same.Build(344, 132, 200) };
        SceneObject popup = new("DivisionsUpdateLevel")
        {
            new DivisionsUpdateLevelPopup { Options = { OpenAsPopup = true } },
            new DivisionsUpdateLevelPopupView
            {
                Title = title, Promoted = promoted, PrevIcon = before, Icon = now, Stayed = stayed, SameIcon = same, Rank = rank, Score = score,
                Change = change, Progress = progress, Continue = next, Planimator = planimator,
            },
        };
        popup.AddBlurredGround();
        popup.Add(new SceneObject("box")
        {
            Place.Middle(888, 700), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("title") { Place.At(48, 36, 792, 64), title, new Localized() }, promoted, stayed, rank.Build(Place.At(48, 356, 792, 104)),
            score.Build(Place.At(48, 476, 500, 52)), new SceneObject("change") { Place.At(540, 476, 300, 52), change },
            progress.Build(Place.At(48, 536, 792, 44)),
            new SceneObject("next") { Place.At(288, 592, 312, 80), next, new Localized("lbl_next_btn") },
        });
        return Motion.Popup(popup);
    }
}
