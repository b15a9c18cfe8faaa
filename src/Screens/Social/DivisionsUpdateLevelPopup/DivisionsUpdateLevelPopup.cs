using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>After a race for points: what it did to the player's level.</summary>
public sealed class DivisionsUpdateLevelPopup
    : ScreenPresenter<DivisionsUpdateLevelPopup, DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupView, DivisionsUpdateLevelPopupPresenter>
{
    /// <summary>Points a second.</summary>
    public float ScoreChangeSpeed { get; set; } = 8;

    /// <summary>Seconds before each level.</summary>
    public float ScoreChangeStepDelay { get; set; } = .25f;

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
        Interface.Current.Select(View!.ContinueButton);
    }

    protected override void OnLeftStack() => Presenter.GoOn().Forget();

    private static async Task Show(ItemArray rewards, Action? onClosed)
    {
        var presenter = GetPresenter();
        presenter.Setup(Services.User.CurrentCarBalance?.CarClass, rewards, onClosed);
        await Open();
        presenter.OnOpened();
    }

    [Address("Screens/DivisionsUpdateLevelPopup")]
    private static SceneObject Template() => new DivisionsUpdateLevelPopup { Options = { OpenAsPopup = true } }.Build(new DivisionsUpdateLevelPopupView());
}
