using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>After a race for points: what it did to the player's level.</summary>
public sealed class DivisionsUpdateLevelPopup
    : ScreenPresenter<DivisionsUpdateLevelPopup, DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupView, DivisionsUpdateLevelPopupPresenter>
{
    /// <summary>Points a second.</summary>
    [Authored] public float ScoreChangeSpeed { get; set; } = 8;

    /// <summary>Seconds before each level.</summary>
    [Authored] public float ScoreChangeStepDelay { get; set; } = .25f;

    /// <param name="rewards">Of the race, which the player has already.</param>
    /// <param name="onClosed">When the popup has gone.</param>
    public static void Open(ItemArray rewards, Action? onClosed) => Show(rewards, onClosed).Forget();

    protected override void OnWake()
    {
        View!.UpdateScoreView.OnFinishStep += Presenter.OnFinishStep;
        View.ContinueButton.SetAction(Presenter.OnContinueButton);
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.ContinueButton);
    }

    protected override void OnLeftStack() => Presenter.GoOn().Forget();

    private static async Task Show(ItemArray rewards, Action? onClosed)
    {
        var presenter = GetPresenter();
        presenter.Setup(Services.Player.CurrentCarBalance?.CarClass, rewards, onClosed);
        await Open();
        presenter.OnOpened();
    }

    [Address("Screens/DivisionsUpdateLevelPopup")]
    private static SceneObject Template()
    {
        Label title = new() { Role = Style.Title, Align = Align.Center, Fit = TextFit.Shrink };
        SubdivisionUpdateNameView rank = new();
        SubdivisionUpdateIconView icons = new();
        SubdivisionUpdateScoreView points = new();
        SubdivisionUpdateProgressView progress = new();
        Button next = new() { Role = Style.Primary, EndIcon = Icon.Forward };
        SceneObject popup = new("DivisionsUpdateLevel")
        {
            new DivisionsUpdateLevelPopup { Options = { OpenAsPopup = true } },
            new DivisionsUpdateLevelPopupView
            {
                Title = title, UpdateNameView = rank, UpdateIconView = icons, UpdateScoreView = points, UpdateProgressView = progress, ContinueButton = next,
            },
        };
        popup.AddBlurredGround();
        popup.Add(new SceneObject("box")
        {
            Place.Middle(888, 700), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("title") { Place.At(48, 36, 792, 64), title, new Localized() }, icons.Build(), rank.Build(Place.At(48, 356, 792, 104)),
            points.Build(Place.At(48, 476, 792, 52)), progress.Build(Place.At(48, 536, 792, 44)),
            new SceneObject("next") { Place.At(288, 592, 312, 80), next, new Localized("lbl_next_btn") },
        });
        return Motion.Popup(popup);
    }
}
