using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpStartScreenTemplate
{
    [Address("Screens/PvpStartScreen")]
    private static SceneObject Build()
    {
        CarDescriptionView car = new();
        Label distance = new() { Role = Style.Headline, Fit = TextFit.Shrink }, title = new() { Role = Style.TileTitle, Fit = TextFit.Shrink };
        Countdown next = new();
        RewardLine reward = new();
        Button race = new() { Role = Style.Primary };
        GarageTile change = new(), board = new();
        var track = new SceneObject("track")
        {
            Place.OnScreen(1420, 144, 436, 316), new Panel(), DuelStartPieces.Caption("lbl_duel_strip"),
            new SceneObject("distance") { Place.At(28, 56, 380, 84), distance }, new SceneObject("title") { Place.At(28, 142, 380, 44), title, new Localized() },
            new SceneObject("line") { Place.At(28, 220, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("clock") { Place.At(28, 248, 28, 28), new Image { Sprite = Icon.Clock, Color = Style.SecondText } },
            new SceneObject("next")
            {
                Place.At(72, 240, 200, 44), new Label { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink },
                new Localized("lbl_duel_next_strip"),
            },
            next.Build(Place.At(278, 240, 130, 44), Style.SmallAmount),
        };
        return Motion.Screen(new("Duel")
        {
            new PvpStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new PvpStartScreenView
            {
                CarView = car, Track = track, CurrentTrackDistance = distance, CurrentTrackTitle = title, TrackChangeTimer = next, RewardsView = reward, StartButton = race,
                ChangeCarButton = change, LeaderboardButton = board,
            },
            NightVeils.Build(), car.Build(Place.OnScreen(64, 144, 436, 488)), track,
            new SceneObject("reward")
            {
                Place.OnScreen(1420, 476, 436, 156), new Panel(), DuelStartPieces.Caption("lbl_duel_reward"),
                reward.Build(Place.At(28, 66, 380, 64), Style.Figure),
            },
            DuelStartPieces.Tile(64, Icon.Swap, "lbl_quick_change", change), DuelStartPieces.Tile(290, Icon.Trophy, "lbl_leaderboard", board),
            new SceneObject("race") { Place.OnScreen(1433, 888, 410, 128), race, new Localized("lbl_quick_race") },
            new TopWidget { TicketName = "ticket_duel" }.Build("lbl_duel_btn"),
        });
    }
}
