using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What a test drive was worth, beside the one before it.</summary>
public sealed class TestDriveResultScreen : ScreenPresenter<TestDriveResultScreen, TestDriveResultScreenModel, TestDriveResultScreenView, TestDriveResultScreenPresenter>
{
    public static Task Open(RaceOutcome outcome)
    {
        GetPresenter().Setup(outcome.Race);
        return Open();
    }

    protected override void OnWake() => View!.Init(Presenter);

    protected override Task AsyncActivate() => RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.ReturnTuningButton);
    }

    [Address("Screens/TestDriveResultScreen")]
    private static SceneObject Template()
    {
        Button again = new() { Icon = Icon.Repeat }, tuning = new() { Role = Style.Primary, Icon = Icon.Tune };
        TestDriveStatItemView main = new(), item = new();
        SceneObject two = new("two values") { Place.At(0, 12, 888, 44), Caption("before", 350, 220, "lbl_testdrive_before"), Caption("now", 580, 280, "lbl_testdrive_now") };
        SceneObject one = new("one value", active: false) { Place.At(0, 12, 888, 44), Caption("result", 580, 280, "lbl_testdrive_result") };
        SceneObject table = new("table")
        {
            Place.OnScreen(64, 144, 888, 732, Align.TopLeft), new Panel(), two, one,
            new SceneObject("lines") { Place.Across(64, 700), new Column(), new Cascade { Delay = TestDriveStatItemView.RowsDelay }, main.Build(isMain: true), item.Build() },
        };
        return Motion.Screen(new("TestResult")
        {
            new TestDriveResultScreen { Options = { DontProceedBackButton = true } }, new DepthOfFieldEffect { StartDistance = 14, StopDistance = 34 },
            new TestDriveResultScreenView
            {
                RaceAgainButton = again, ReturnTuningButton = tuning, MainItem = main, StatItem = item, TwoValuesHeader = two, OneValueHeader = one, Table = table,
            },
            NightVeils.Build(left: .92f, leftWidth: 1300, right: 0, top: 0, bottom: .5f),
            new SceneObject("title") { Place.OnScreen(64, 56, 888, 64), new Label { Role = Style.Title }, new Localized("mode_test") },
            table,
            new SceneObject("again") { Place.OnScreen(73, 928, 344, 88), again, new Localized("lbl_quick_again") },
            new SceneObject("tuning") { Place.OnScreen(1433, 888, 410, 128), tuning, new Localized("lbl_garage_tuning") },
        });
    }

    private static SceneObject Caption(string name, float x, float width, string key) =>
        new(name) { Place.At(x, 0, width, 44), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized(key) };
}
