using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class TuningScreenTemplate
{
    [Address("Screens/TuningScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        Badge unsaved = new() { Color = Style.Wait };
        TuningSlidersSelector selector = new();
        TuningFinalDriveView gearbox = new();
        TuningBalanceView balance = new();
        TuningChartView chart = new();
        TuningCategoriesView categories = new();
        Button reset = new() { Icon = Icon.Undo }, factory = new(), drive = new() { Role = Style.Primary, Icon = Icon.Flag };
        Button previous = new() { Role = Style.Bare, IsSkippedByKeys = true }, next = new() { Role = Style.Bare, IsSkippedByKeys = true };
        var view = new TuningScreenView
        {
            Top = top, Unsaved = unsaved, Selector = selector, FinalDrive = gearbox, Balance = balance, Chart = chart, Reset = reset, Factory = factory, TestDrive = drive,
            Previous = previous, Next = next, Categories = categories,
        };
        var screen = new SceneObject("Tuning")
        {
            new TuningScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new TuningFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, view, selector,
            NightVeils.Build(),
            gearbox.Build(Place.OnScreen(64, 144, 436, 646, Align.TopLeft)), balance.Build(Place.OnScreen(64, 144, 436, 380, Align.TopLeft)),
            chart.Build(Place.OnScreen(1420, 144, 436, 496)),
            new SceneObject("reset") { Place.OnScreen(1430, 656, 416, 56), reset, new Localized("lbl_reset_btn"), new Hotkey { Key = Key.R, PadButton = PadButton.West }, KeyHint.Inside("R", PadButton.West) },
            new SceneObject("factory") { Place.OnScreen(1430, 728, 416, 56), factory, new Localized("lbl_tuning_factory_btn"), new Hotkey { Key = Key.F, PadButton = PadButton.North }, KeyHint.Inside("F", PadButton.North) },
        };
        screen.Add(categories.Build());
        screen.Add(new SceneObject("test drive") { Place.OnScreen(1433, 888, 410, 128), drive, new Localized("mode_test"), new Hotkey { Key = Key.Return, PadButton = PadButton.South } });
        screen.Add(new SceneObject("previous") { Place.OnScreen(0, 0, 0, 0), previous, new Hotkey { Key = Key.Q, PadButton = PadButton.LeftShoulder } });
        screen.Add(new SceneObject("next") { Place.OnScreen(0, 0, 0, 0), next, new Hotkey { Key = Key.E, PadButton = PadButton.RightShoulder } });
        screen.Add(KeyHint.Neighbours(64, 840));
        screen.Add(top.Build("lbl_garage_tuning"));
        screen.Add(new SceneObject("unsaved") { Place.OnScreen(400, 40, 140, 32, Align.TopLeft), unsaved });
        return Motion.Screen(screen);
    }
}
