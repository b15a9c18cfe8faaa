using System.Globalization;
using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>Who won, by how much, and how well both drove.</summary>
internal static class RaceResultPanel
{
    private const float BarWidth = 724;

    private static readonly Shadow WinnersGlow = new(Style.Go.WithAlpha(.45f), 48);

    public static void Open(DragRace race) =>
        Scenes.Active.Add(new SceneObject("result canvas") { new RectTransform(), new Canvas(), UIClickSound.AddTo(Build(race)) });

    private static SceneObject Build(DragRace race)
    {
        var (mode, isWin) = (race.DragRaceProvider, race.IsWin == true);
        Button again = new() { Role = Style.Primary, Icon = Icon.Repeat }, change = new() { Icon = Icon.Swap };
        again.Clicked += static () => QuickRace.Last.Start();
        change.Clicked += RaceDependencies.Current.Exit.Leave;
        var screen = new SceneObject("result")
        {
            new ScreenLayer(),
            new InitialSelection { Control = again },
            new SceneObject("veil")
            {
                new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), AnchoredPosition = new(650, 0), SizeDelta = new(1300, 0) },
                new Gradient { First = Style.Night.WithAlpha(.92f), Second = Style.Night.WithAlpha(0) },
            },
            new SceneObject("length") { Place.OnScreen(64, 72, 800, 32), new Label { Role = Style.Caption, Color = Style.SecondText, Text = DistanceToTextSo.Default.ConvertDistanceToText(race.RaceSettings!.RaceDistance) } },
            new SceneObject("outcome")
            {
                Place.OnScreen(60, 104, 1100, 200),
                new Label { Role = Style.Outcome, Color = isWin ? Style.Go : Style.Text, Shadow = isWin ? WinnersGlow : null },
                new Localized(!isWin ? "lbl_racescr_youlose" : mode.OpponentCar is null ? "lbl_racescr_finish" : "lbl_racescr_win"),
            },
        };

        var player = new Driver("lbl_quick_you", Style.Go, mode.PlayerCar!, mode.PlayerFinishedTime, mode.PlayerRaceStats);
        if (mode.OpponentCar is { } opponentCar)
        {
            var opponent = new Driver("lbl_quick_rival", Style.Rival, opponentCar, mode.OpponentFinishedTime, mode.OpponentRaceStats);
            var (first, second) = isWin ? (player, opponent) : (opponent, player);
            screen.Add(Row(first, 1, 336, first.Time));
            screen.Add(Row(second, 2, 496, first.Time));
        }
        else screen.Add(Row(player, 1, 336, player.Time));
        screen.Add(new SceneObject("change") { Place.OnScreen(73, 928, 344, 88), change, new Localized("lbl_quick_change") });
        screen.Add(new SceneObject("again") { Place.MainButton, again, new Localized("lbl_quick_again") });
        Motion.Screen(screen).Get<Planimator>()!.PlayOnStart = true;
        return screen;
    }

    private sealed record Driver(string Title, Color Color, CarBuilder.CarData Car, float Time, CarRaceStats Stats);

    private static SceneObject Row(Driver driver, int place, float y, float winnersTime)
    {
        var isFirst = place == 1;
        var gap = driver.Time - winnersTime;
        var balance = GameContent.Balance?.Cars.FirstOrDefault(car => car.AssetName == driver.Car.AssetName);
        var name = new SceneObject("name")
        {
            Place.At(136, 20, 500, 52),
            new Row { Spacing = 20 },
            new SceneObject("text") { new Label { Role = Style.Figure, Text = balance is null ? driver.Car.AssetName : $"{balance.Brand.BrandName} {balance.CarName}" } },
        };
        if (balance is not null)
            name.Add(new SceneObject("class") { Place.Size(0, 42), new Badge { Text = balance.CarClass.TitleId, Color = Color.Parse(balance.CarClass.Color) } });
        return new($"place {place}")
        {
            Place.LeftHalf(y, 144, Align.TopLeft),
            new Panel(),
            new SceneObject("lane") { Place.At(0, 0, 8, 144), new Image { Color = driver.Color } },
            new SceneObject("place") { Place.At(40, 24, 64, 96), new Label { Role = Style.Place, Color = isFirst ? driver.Color : Style.QuietText, Text = $"{place}" } },
            name,
            new SceneObject("driving") { Place.At(136, 72, 500, 32), new Label { Role = Style.Note, Color = Style.SecondText, Text = Describe(driver, gap) } },
            new SceneObject("time")
            {
                Place.At(640, 24, 220, 84),
                new Label { Role = Style.ResultTime, Color = isFirst ? Style.Text : Style.SecondText, Align = Align.MiddleRight, Text = Seconds(driver.Time, "00.000") },
            },
            new SceneObject("bar")
            {
                Place.At(136, 118, BarWidth, 8),
                new ProgressBar { Color = driver.Color, Value = driver.Time > 0 ? winnersTime / driver.Time : 0 },
            },
        };
    }

    /// <summary>Returns a text such as "You · +0.237 s · 3 of 4 shifts perfect".</summary>
    private static string Describe(Driver driver, float gap)
    {
        var shifts = driver.Stats.Shifts;
        var parts = new List<string> { Locales.Localize(driver.Title) };
        if (gap > 0) parts.Add($"+{Seconds(gap, "0.000")} s");
        if (shifts.Count > 0) parts.Add(Locales.Localize("lbl_quick_shifts", shifts.Count(grade => grade == Grade.PERFECT), shifts.Count));
        return string.Join(" · ", parts);
    }

    private static string Seconds(float time, string format) => time.ToString(format, CultureInfo.InvariantCulture);
}

/// <summary>
/// Selects a control for keys and gamepad after a short delay, because a player who is still pressing the shift key must not press it.
/// </summary>
internal sealed class InitialSelection : UiComponent
{
    private const double Seconds = .5;

    private double _startedAt;

    [Authored] public required Control Control { get; init; }

    protected override void OnStart() => _startedAt = GameTime.UnscaledNow;

    protected override void Update()
    {
        if (GameTime.UnscaledNow - _startedAt < Seconds) return;
        UserInterface.Current.Select(Control);
        Enabled = false;
    }
}
