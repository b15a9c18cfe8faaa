using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TuningScreenView : ScreenView<TuningScreenModel, TuningScreenPresenter>
{
    private readonly TopWidget _top = new();

    /// <summary>Placed right behind the title.</summary>
    private readonly Badge _unsaved = new() { Color = Style.Wait };
    private readonly TuningSlidersSelector _selector = new();
    private TuningCategoryView[] _tuningViews = null!;
    private readonly TuningCategoriesView _categories = new();
    private readonly Button _reset = new() { Icon = Icon.Undo }, _factory = new();

    public UIGraph Chart { get; } = new();

    protected override SceneObject Build()
    {
        TuningFinalDriveView finalDrive = new(Presenter, Chart, _selector);
        TuningPowerTractionView powerTraction = new(Presenter, Chart);
        TuningNitroView nitro = new(Presenter, Chart);
        _tuningViews = [finalDrive, powerTraction, nitro];
        return Motion.Screen(new("Tuning")
        {
            new TuningFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this, _selector,
            ScreenVignette.Build(),
            finalDrive.Build(Place.Left(144, 646, Align.TopLeft)),
            powerTraction.Build(Place.Left(144, 380, Align.TopLeft)), nitro.Build(Place.Left(144, 380, Align.TopLeft)),
            Chart.Build(Place.Right(144, 496)),
            new SceneObject("reset")
            {
                Place.OnScreen(1430, 656, 416, 56), _reset.AddClick(Presenter.OnReset), new Localized("lbl_reset_btn"),
                new Hotkey { Key = Key.R, PadButton = PadButton.West }, KeyHint.InsideButton("R", PadButton.West),
            },
            new SceneObject("factory")
            {
                Place.OnScreen(1430, 728, 416, 56), _factory.AddClick(Presenter.OnFactoryReset), new Localized("lbl_tuning_factory_btn"),
                new Hotkey { Key = Key.F, PadButton = PadButton.North }, KeyHint.InsideButton("F", PadButton.North),
            },
            _categories.Build(),
            new SceneObject("test drive")
            {
                Place.MainButton, new Button { Role = Style.Primary, Icon = Icon.Flag }.AddClick(Presenter.OnTestDrive), new Localized("mode_test"),
                new Hotkey { Key = Key.Return, PadButton = PadButton.South },
            },
            new SceneObject("its key") { Place.OnScreen(1456, 840, 100, 32), new Row(), new SceneObject("name") { new KeyLabel { Text = "Enter", PadButton = PadButton.South } } },
            KeyHint.PreviousNext(64, 840, Presenter.StepTab),
            _top.Build("lbl_garage_tuning"),
            new SceneObject("unsaved") { Place.OnScreen(400, 40, 140, 32, Align.TopLeft), _unsaved },
        });
    }

    protected override void OnWake()
    {
        _categories.Init(Presenter);
        Chart.Info.AddClick(Presenter.ShowInfo);
    }

    public override void Repaint(TuningScreenModel model)
    {
        if (model.Car is null) return;
        ShowTitle(model.IsUnsaved);
        _categories.Repaint(model);
        (_reset.IsInteractable, _factory.IsInteractable) = (model.CanReset, model.CanFactoryReset);
        foreach (var view in _tuningViews) view.Repaint(model);
    }

    private void ShowTitle(bool isUnsaved)
    {
        _unsaved.Text = "lbl_tuning_unsaved".Localize();
        _unsaved.Object.SetActive(isUnsaved);
        var width = _unsaved.ContentWidth;
        _unsaved.Rect.SizeDelta = _unsaved.Rect.SizeDelta with { X = width };
        _unsaved.Rect.AnchoredPosition = _unsaved.Rect.AnchoredPosition with { X = 232 + 24 + _top.View!.Title!.ContentWidth + width / 2 - 960 };
    }
}
