using System.Globalization;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who won, and by how much.</summary>
internal static class RaceResultPanel
{
    public static void Open(DragRace race) => Scenes.Active.Add(new SceneObject("result canvas") { new RectTransform(), new Canvas { Order = 1 }, Build(race) });

    private static SceneObject Build(DragRace race)
    {
        var (mode, isWin) = (race.DragRaceProvider, race.IsWin == true);
        var screen = new SceneObject("result")
        {
            new ScreenLayer(),
            new SceneObject("veil")
            {
                new RectTransform { AnchorMin = System.Numerics.Vector2.Zero, AnchorMax = new(0, 1), AnchoredPosition = new(600, 0), SizeDelta = new(1200, 0) },
                new Gradient { First = Style.Night.WithAlpha(.92f), Second = Style.Night.WithAlpha(0) },
            },
            new SceneObject("type") { Place.OnScreen(64, 72, 800, 32), new Label { Role = Style.Caption, Color = Style.SecondText, Text = DistanceTexts.Name(race.Distance) } },
            new SceneObject("outcome")
            {
                Place.OnScreen(60, 104, 1100, 200),
                new Label
                {
                    Role = Style.Outcome, Color = isWin ? Style.Go : Style.Text, Shadow = isWin ? new(Style.Go.WithAlpha(.4f), 48) : null,
                    Text = Locales.Localize(isWin ? "lbl_racescr_win" : "lbl_racescr_youlose"),
                },
            },
        };
        return screen;
    }
}
