using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows how a race for points has changed the player's level.</summary>
public sealed class DivisionsUpdateLevelPopup
    : ScreenPresenter<DivisionsUpdateLevelPopup, DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupView, DivisionsUpdateLevelPopupPresenter>
{
    /// <summary>Points per second.</summary>
    public float ScoreChangeSpeed { get; set; } = 8;

    /// <summary>Seconds before each level.</summary>
    public float ScoreChangeStepDelay { get; set; } = .25f;

    /// <param name="rewards">Of the race, which the player has already.</param>
    /// <param name="onClosed">Called once the popup has closed.</param>
    public static void Open(ItemArray rewards, Action? onClosed) => Show(rewards, onClosed).Forget();

    protected override void OnWake()
    {
        View!.UpdateScoreView.OnFinishStep += Presenter.OnFinishStep;
        View.ContinueButton.SetAction(Presenter.OnContinueButton);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.ContinueButton);
    }

    protected override void OnLeftStack() => Presenter.ContinueAfterClosed().Forget();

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

public sealed class DivisionsUpdateLevelPopupModel
{
    /// <summary>Points won; negative if points were lost.</summary>
    public int Change { get; set; }

    /// <summary>Whether the popup is open, so that the points may be animated.</summary>
    public bool DoAnimate { get; set; }

    /// <summary>Seconds before the points move on a level.</summary>
    public float ScoreChangeStepDelay { get; set; }
    public Queue<DivisionsUpdateLevelStepModel> StepModelQueue { get; set; } = [];

    /// <summary>The step that is shown; null between seasons, when there are no levels.</summary>
    public DivisionsUpdateLevelStepModel? StepModel { get; set; }
    public bool IsInited => StepModel is not null;
}

public sealed class DivisionsUpdateLevelPopupPresenter : SubdivisionPresenter<DivisionsUpdateLevelPopupModel>
{
    private Action? _onClosed;

    public void Setup(CarClassBalance? carClass, ItemArray rewards, Action? onClosed)
    {
        Setup(carClass);
        (_onClosed, Model.DoAnimate, Model.StepModel) = (onClosed, false, null);
        Model.Change = carClass is null ? 0 : (int)rewards.GetAmount(carClass.DivisionCurrency.Name);
    }

    /// <summary>Builds the steps only once: afterwards the points are animated from them.</summary>
    protected override Task UpdateModel(SubdivisionBalance subdivision)
    {
        if (!Model.IsInited) InitModel();
        return Task.CompletedTask;
    }

    public void OnOpened()
    {
        Model.DoAnimate = true;
        DivisionsUpdateLevelPopup.Screen.StartRepaintAsync();
    }

    public void OnFinishStep()
    {
        if (!Model.StepModelQueue.TryDequeue(out var step)) return;
        Model.StepModel = step;
        DivisionsUpdateLevelPopup.Screen.StartRepaintAsync();
    }

    public void OnContinueButton() => DivisionsUpdateLevelPopup.Close().Forget();

    /// <summary>Runs the callback however the popup was closed. The callback may open another popup, so this one has to disappear first.</summary>
    public async Task ContinueAfterClosed()
    {
        var next = _onClosed;
        _onClosed = null;
        await Wait.Until(static () => !DivisionsUpdateLevelPopup.Screen.IsActive);
        next?.Invoke();
    }

    private void InitModel()
    {
        var popup = DivisionsUpdateLevelPopup.Screen;
        Model.ScoreChangeStepDelay = popup.ScoreChangeStepDelay;
        Model.StepModelQueue = DivisionsUpdateLevelStepModel.Build(GetScore(), Model.Change, popup.ScoreChangeSpeed, GetActiveSubdivision);
        Model.StepModel = Model.StepModelQueue.Dequeue();
    }
}

/// <summary>Shows a change of points level by level: the name and the medal of the level, the points, and the progress.</summary>
public sealed class DivisionsUpdateLevelPopupView : ScreenView<DivisionsUpdateLevelPopupModel, DivisionsUpdateLevelPopupPresenter>
{
    private (DivisionsUpdateLevelStepModel? Step, bool IsMoving) _shown;
    private readonly Label _title = new() { Role = Style.Title, Align = Align.Center, Fit = TextFit.Shrink };
    private readonly SubdivisionUpdateNameView _updateNameView = new();
    private readonly SubdivisionUpdateProgressView _updateProgressView = new();

    public SubdivisionUpdateIconView UpdateIconView { get; } = new();
    public SubdivisionUpdateScoreView UpdateScoreView { get; } = new();
    public Button ContinueButton { get; } = new() { Role = Style.Primary, EndIcon = Icon.Forward };

    protected override SceneObject Build()
    {
        SceneObject popup = new("DivisionsUpdateLevel") { this };
        popup.AddBlurredBackground();
        popup.Add(new SceneObject("box")
        {
            Place.Middle(888, 700), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("title") { Place.At(48, 36, 792, 64), _title, new Localized() }, UpdateIconView.Build(), _updateNameView.Build(Place.At(48, 356, 792, 104)),
            UpdateScoreView.Build(Place.At(48, 476, 792, 52)), _updateProgressView.Build(Place.At(48, 536, 792, 44)),
            new SceneObject("next") { Place.At(288, 592, 312, 80), ContinueButton, new Localized("lbl_next_btn") },
        });
        return Motion.Popup(popup);
    }

    public override void Repaint(DivisionsUpdateLevelPopupModel model)
    {
        // Other changes of the game's data must not restart the animation of the points.
        if (model.StepModel is not { } step || _shown == (step, model.DoAnimate)) return;
        _shown = (step, model.DoAnimate);
        var (before, now) = (step.NameStepModel.Before, step.NameStepModel.Subdivision);
        _title.Localize(step.IconStepModel.IsPromotion ? "lbl_divisions_up" : before != now ? "lbl_divisions_down"
            : model.Change < 0 ? "lbl_divisions_points_lost" : "lbl_divisions_points_won");
        _updateNameView.Repaint(model);
        UpdateIconView.Repaint(model);
        UpdateScoreView.Repaint(model);
        _updateProgressView.Repaint(model);
    }
}
