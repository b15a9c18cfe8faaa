using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpDuelsStartScreenTemplate
{
    [Address("Screens/PvpDuelsStartScreen")]
    private static SceneObject Build()
    {
        CarDescriptionView car = new();
        Label distance = new() { Role = Style.Headline, Fit = TextFit.Shrink };
        RaceSettingItemView setting = new();
        UIPrice stake = new();
        Button duel = new() { Role = Style.Primary };
        GarageTile change = new(), board = new();
        return Motion.Screen(new("DuelForStakes")
        {
            new PvpDuelsStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new PvpDuelsStartScreenView
            {
                CarView = car, RacePrice = stake, DistanceText = distance, RaceSettingItemView = setting, StartButton = duel, ChangeCarButton = change,
                LeaderboardButton = board,
            },
            NightVeils.Build(), car.Build(Place.OnScreen(64, 144, 436, 488)),
            new SceneObject("race")
            {
                Place.OnScreen(1420, 144, 436, 252), new Panel(), DuelStartPieces.Caption("lbl_duel_race"),
                new SceneObject("distance") { Place.At(28, 54, 380, 84), distance },
                new SceneObject("line") { Place.At(28, 146, 380, 1.5f), new Image { Color = Style.Track } },
                new SceneObject("settings") { Place.At(28, 156, 380, 80), new Column { Stretches = true }, setting.Build() },
            },
            new SceneObject("stake")
            {
                Place.OnScreen(1420, 412, 436, 220), new Panel(), DuelStartPieces.Caption("lbl_duel_stake"), stake.Build(Place.At(28, 58, 380, 60), Style.Figure),
                new SceneObject("text")
                {
                    Place.At(28, 128, 380, 76),
                    new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft, Fit = TextFit.Shrink },
                    new Localized("lbl_duel_stake_desc"),
                },
            },
            DuelStartPieces.Tile(64, Icon.Swap, "lbl_quick_change", change), DuelStartPieces.Tile(290, Icon.Trophy, "lbl_leaderboard", board),
            new SceneObject("duel") { Place.OnScreen(1433, 888, 410, 128), duel, new Localized("lbl_duel_btn") },
            new TopWidget().Build("mode_stakes"),
        });
    }
}
