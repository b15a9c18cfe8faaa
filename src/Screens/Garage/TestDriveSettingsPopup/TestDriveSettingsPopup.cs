using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets the player choose the conditions of a test drive. They are remembered for the next one.</summary>
public sealed class TestDriveSettingsPopup : ScreenPresenter<TestDriveSettingsPopup, TestDriveSettingsPopupModel, TestDriveSettingsPopupView, TestDriveSettingsPopupPresenter>
{
    /// <summary>It shows what the player chose, not what is stored.</summary>
    protected override bool FollowsData => false;

    [Address("Screens/TestDriveSettingsPopup")]
    private static SceneObject Template() => new TestDriveSettingsPopup { Options = { OpenAsPopup = true } }.Build(new TestDriveSettingsPopupView());
}

public sealed class TestDriveSettingsPopupModel
{
    public IReadOnlyList<Distance> AvailableDistances { get; } = [Distance.Distance18, Distance.Distance14, Distance.Distance12, Distance.Distance1];
    public Distance Distance { get; set; }
    public bool HasBurnout { get; set; }
    public Surface RaceSurface { get; set; }

    /// <summary>Whether the player has to start the car when the light is green.</summary>
    public bool IsManualStart { get; set; }
}

public sealed class TestDriveSettingsPopupPresenter : Presenter<TestDriveSettingsPopupModel>
{
    private static TestDriveSettingsState? Stored => Services.User.GameContext?.PlayerState.TestDriveSettings;

    /// <summary>Begins with the stored choice; later openings show the player's last one.</summary>
    public TestDriveSettingsPopupPresenter()
    {
        if (Stored is { } stored) (Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart) = (stored.Distance, stored.HasBurnout, stored.RaceSurface, stored.IsManualStart);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    public bool IsSettingsChanged() =>
        Stored is { } stored && (Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart) != (stored.Distance, stored.HasBurnout, stored.RaceSurface, stored.IsManualStart);

    public void StartRace() => Start().Forget();
    public void ClosePopup() => TestDriveSettingsPopup.Close().Forget();

    private async Task Start()
    {
        // Results under other conditions cannot be compared with this run, nor with a later one of another car.
        if (IsSettingsChanged())
            foreach (var car in Services.User.Game.Cars) car.State.RaceStatsState.Clear();
        Services.User.Execute(new TestDriveSettingsState.TestDriveSettingsChangedCommand(Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart)).Forget();
        var mode = Array.Find(Services.Balance.RaceModes, mode => mode.Mode == RaceMode.Tuning)!;
        await Services.Races.RunTestingRace(mode, Model.HasBurnout, Model.Distance, Model.RaceSurface, Model.IsManualStart);
    }
}

public sealed class TestDriveSettingsPopupView : ScreenView<TestDriveSettingsPopupModel, TestDriveSettingsPopupPresenter>
{
    private readonly UIPool<DistanceVariantItem> _distances = new();
    private readonly Toggle _burnout = new(), _rain = new(), _manual = new();
    private readonly Button _start = new() { Role = Style.Primary, Icon = Icon.Flag };

    protected override SceneObject Build()
    {
        var model = Presenter.Model;
        ToggleGroup distances = new();
        return PopupFrame.Build(
            new("TestDrive") { this },
            PopupFrame.Head("mode_test", Presenter.ClosePopup),
            new SceneObject("distances")
            {
                Place.Size(height: 64), distances, new Row { Spacing = 16 },
                _distances.First(() => new DistanceVariantItem().Build(Place.Size(152, 64), distances)),
            },
            new SceneObject("choices")
            {
                Place.Size(height: 3 * 68 + 2 * 8), new Column { Spacing = 8, Stretches = true },
                Choice(Icon.Tyre, LocalizationKey.Burnout, _burnout.AddClick(isOn => model.HasBurnout = isOn)),
                Choice(Icon.Rain, LocalizationKey.Rain, _rain.AddClick(isOn => model.RaceSurface = isOn ? Surface.WET_ASPHALT : Surface.ASPHALT)),
                Choice(Icon.Lights, "lbl_testdrive_manual", _manual.AddClick(isOn => model.IsManualStart = isOn)),
            },
            PopupFrame.Answer(_start.AddClick(Presenter.StartRace), "lbl_testdrive_start_btn"));
    }

    public override void Repaint(TestDriveSettingsPopupModel model)
    {
        RepaintDistanceToggleGroup(model);
        _burnout.SetSilently(model.HasBurnout);
        _rain.SetSilently(model.RaceSurface == Surface.WET_ASPHALT);
        _manual.SetSilently(model.IsManualStart);
    }

    protected override void OnEnable() => UserInterface.Current.Select(_start);

    private void RepaintDistanceToggleGroup(TestDriveSettingsPopupModel model) => _distances.Rebuild(model.AvailableDistances, (item, distance, _) =>
    {
        item.SetAction(OnSelectDistance);
        item.Repaint(distance, distance == model.Distance);
    });

    private void OnSelectDistance(Distance distance) => Presenter.Model.Distance = distance;

    private static SceneObject Choice(Icon icon, string name, Toggle toggle) => new(name)
    {
        Place.Size(height: 68), new Panel { Role = Style.Row.Normal.Box! },
        new SceneObject("icon") { Place.At(20, 18, 32, 32), new Image { Sprite = icon, Color = Style.SecondText } },
        new SceneObject("name") { Place.At(72, 0, 450, 68), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(name) },
        new SceneObject("switch") { Place.At(20, 0, 96, 48, Align.MiddleRight), toggle },
    };
}
