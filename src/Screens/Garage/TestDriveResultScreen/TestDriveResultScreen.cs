using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Compares the results of a test drive with those of the previous one.</summary>
public sealed class TestDriveResultScreen : ScreenPresenter<TestDriveResultScreen, TestDriveResultScreenModel, TestDriveResultScreenView, TestDriveResultScreenPresenter>
{
    public static Task Open(RaceOutcome outcome)
    {
        GetPresenter().Setup(outcome.Race);
        return Open();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.ReturnTuningButton);
    }

    /// <summary>No screen is below it: the back key leads where the main button does.</summary>
    protected override void GoBack() => Presenter.OnReturnToTuning();

    [Address("Screens/TestDriveResultScreen")]
    private static SceneObject Template() => new TestDriveResultScreen().Build(new TestDriveResultScreenView());
}

public sealed class TestDriveResultScreenModel
{
    /// <summary>Whether there is no earlier run to compare with.</summary>
    public bool IsPreviousStatsEmpty { get; set; }
    public IReadOnlyList<TestDriveStatItemModel> StatItems { get; set; } = [];
}

public sealed class TestDriveResultScreenPresenter : Presenter<TestDriveResultScreenModel>
{
    private RaceSettings _raceSettings = null!;

    private static bool IsMetric => Services.Settings.IsMetric;
    private static string Seconds => LocalizationKey.TestDriveSec.Localize("{0}");

    public override Task UpdateModel() => Task.CompletedTask;

    /// <summary>Compares the run with the one before, and keeps it for the next.</summary>
    public void Setup(RaceEndEssentials race)
    {
        _raceSettings = race.Settings;
        if (Services.User.CurrentCar?.State is not { } car) return;
        var (previous, current) = (car.RaceStatsState, race.RaceStats);
        Model.IsPreviousStatsEmpty = previous.IsEmpty;
        Model.StatItems = [.. GetItems(car, previous, current, race.PlayerTime)];
        if (race.PlayerTime > 0) SaveNewRaceStats(previous, current, race.PlayerTime); // after a false start there is nothing to compare with
    }

    public void OnRaceAgain() =>
        Services.Races.RunTestingRace(_raceSettings.RaceBalance!, _raceSettings.HasBurnout, _raceSettings.RaceDistance, _raceSettings.RaceSurface, _raceSettings.IsManualStart).Forget();
    public void OnReturnToTuning() => CleanAndGoTuTuning().Forget();

    private IEnumerable<TestDriveStatItemModel> GetItems(CarState car, RaceStatsState previous, CarRaceStats current, float time)
    {
        yield return Time(GetDistanceTimeName(_raceSettings.RaceDistance), previous.OverallRaceTime, time);
        foreach (var distance in (Distance[])[Distance.Distance12, Distance.Distance14, Distance.Distance18])
            if (distance != _raceSettings.RaceDistance && GetSplitTime(current, distance) is > 0 and var split)
                yield return Time(GetDistanceTimeName(distance), previous.GetDistanceTime(distance), split);

        yield return Time(GetTime60Name(), previous.Time60, current.Time60);
        yield return Time(GetTime100Name(), previous.Time100, current.Time100);
        yield return new(LocalizationKey.TestDriveTopSpeed.Localize(), $"{{0}} {GetVelocityUnits()}",
            FormatSpeed((float)previous.MaxSpeed), FormatSpeed(current.MaxVelocity), "0", ValueCompareType.GreaterBetter);

        var description = CarBuilder.LoadPhysics(car.Balance.AssetName).GetCarDesc();
        yield return new(LocalizationKey.TestDriveGripBonus.Localize(), "{0}", GripBonus((float)previous.Burnout), GripBonus((float)current.Burnout), "0", ValueCompareType.GreaterBetter);
        yield return new(LocalizationKey.TestDriveStartDelay.Localize(), "{0}", (float)previous.StartDelay, time > 0 ? current.StartDelay : float.NaN, "0.000", ValueCompareType.LesserBetter);

        float GripBonus(float burnout) => _raceSettings.HasBurnout ? CarCalculator.CalculateGripBonus(description, burnout) : float.NaN;
    }

    private static TestDriveStatItemModel Time(string name, decimal before, float after) => new(name, Seconds, (float)before, after > 0 ? after : float.NaN, "0.000", ValueCompareType.LesserBetter);
    private static float FormatSpeed(float metresPerSecond) => metresPerSecond * (IsMetric ? 3.6f : CarRaceStats.MphToMsCoefficient);

    private static string GetVelocityUnits() => (IsMetric ? LocalizationKey.KmPerHour : LocalizationKey.MilePerHour).Localize();
    private static string GetTime60Name() => $"{(IsMetric ? "0-100" : "0-60")} {GetVelocityUnits()}";
    private static string GetTime100Name() => $"{(IsMetric ? "0-160" : "0-100")} {GetVelocityUnits()}";

    private static string GetDistanceTimeName(Distance distance) => distance switch
    {
        Distance.Distance1 => LocalizationKey.TestDrive1Mile.Localize(),
        Distance.Distance12 => LocalizationKey.TestDrive12Mile.Localize(),
        Distance.Distance14 => LocalizationKey.TestDrive14Mile.Localize(),
        Distance.Distance18 => LocalizationKey.TestDrive18Mile.Localize(),
        _ => "",
    };

    private static void SaveNewRaceStats(RaceStatsState stored, CarRaceStats current, float time)
    {
        (stored.Time60, stored.Time100, stored.OverallRaceTime) = ((decimal)current.Time60, (decimal)current.Time100, (decimal)time);
        (stored.MaxSpeed, stored.StartDelay, stored.Burnout) = ((decimal)current.MaxVelocity, (decimal)current.StartDelay, (decimal)(float)current.Burnout);
        stored.Distance18Time = (decimal)GetSplitTime(current, Distance.Distance18);
        stored.Distance14Time = (decimal)GetSplitTime(current, Distance.Distance14);
        stored.Distance12Time = (decimal)GetSplitTime(current, Distance.Distance12);
    }

    /// <summary>Includes the reaction, as the whole time and the race's clock do; the recorded time begins with the launch.</summary>
    private static float GetSplitTime(CarRaceStats stats, Distance distance) =>
        stats.GetDistanceTime(distance) is > 0 and var time ? time + stats.StartDelay : -1;

    private static async Task CleanAndGoTuTuning()
    {
        try
        {
            await Services.Navigator.CleanAndGoToTuning();
        }
        catch (Exception e)
        {
            Log.Error(e);
            await Services.Navigator.CleanAndGoToMain();
        }
    }
}

public sealed class TestDriveResultScreenView : ScreenView<TestDriveResultScreenModel, TestDriveResultScreenPresenter>
{
    private readonly UIPool<TestDriveStatItemView> _poolStatItems = new();
    private readonly Button _raceAgainButton = new() { Icon = Icon.Repeat };
    private readonly TestDriveStatItemView _mainItem = new();
    private readonly SceneObject _twoValuesHeader = new("two values") { Place.At(0, 12, 888, 44), Caption("before", 350, 220, "lbl_testdrive_before"), Caption("now", 580, 280, "lbl_testdrive_now") };
    private readonly SceneObject _oneValueHeader = new("one value", active: false) { Place.At(0, 12, 888, 44), Caption("result", 580, 280, "lbl_testdrive_result") };
    private SceneObject _table = null!;

    public Button ReturnTuningButton { get; } = new() { Role = Style.Primary, Icon = Icon.Tune };

    protected override SceneObject Build()
    {
        _table = new("table")
        {
            Place.LeftHalf(144, 732, Align.TopLeft), new Panel(), _twoValuesHeader, _oneValueHeader,
            new SceneObject("lines")
            {
                Place.Across(64, 700), new Column(), new StaggeredFadeIn { Delay = TestDriveStatItemView.RowsDelay }, _mainItem.Build(isMain: true),
                _poolStatItems.First(static () => new TestDriveStatItemView().Build()),
            },
        };
        return Motion.Screen(new("TestResult")
        {
            new DepthOfFieldEffect { StartDistance = 14, StopDistance = 34 }, this,
            ScreenVignette.Build(left: .92f, leftWidth: 1300, right: 0, top: 0, bottom: .5f),
            new SceneObject("title") { Place.LeftHalf(56, 64), new Label { Role = Style.Title }, new Localized("mode_test") },
            _table,
            new SceneObject("again") { Place.OnScreen(73, 928, 344, 88), _raceAgainButton.AddClick(Presenter.OnRaceAgain), new Localized("lbl_quick_again") },
            new SceneObject("tuning") { Place.MainButton, ReturnTuningButton.AddClick(Presenter.OnReturnToTuning), new Localized("lbl_garage_tuning") },
        });
    }

    public override void Repaint(TestDriveResultScreenModel model)
    {
        _twoValuesHeader.SetActive(!model.IsPreviousStatsEmpty);
        _oneValueHeader.SetActive(model.IsPreviousStatsEmpty);
        RepaintRaceStats(model);
    }

    private void RepaintRaceStats(TestDriveResultScreenModel model)
    {
        if (model.StatItems is not [var main, ..]) return;
        _mainItem.Repaint(main, model.IsPreviousStatsEmpty, 0);
        _poolStatItems.Rebuild(model.StatItems.Skip(1), (row, item, index) => row.Repaint(item, model.IsPreviousStatsEmpty, index + 1));
        ((RectTransform)_table.Transform).SetTop(144, 192 + 60 * (model.StatItems.Count - 1));
    }

    private static SceneObject Caption(string name, float x, float width, string key) =>
        new(name) { Place.At(x, 0, width, 44), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized(key) };
}
