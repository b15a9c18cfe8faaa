using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubLeaderboardScreenTemplate
{
    [Address("Screens/ClubLeaderboardScreen")]
    private static SceneObject Build()
    {
        ToggleGroup group = new();
        Toggle level = new() { Group = group }, points = new() { Group = group, IsOn = true }, workshops = new() { Group = group };
        ClubLeaderboardItemView item = new();
        Label value = new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight };
        var place = Place.OnScreen(290, 192, 1566, 824);
        SceneObject waiting = new("waiting") { Place.OnScreen(290, 192, 1566, 824), new Waiting() };
        var empty = EmptyState.Build(Place.OnScreen(290, 192, 1566, 824), Icon.Trophy, "lbl_coming_soon");
        return Motion.Screen(new SceneObject("ClubLeaderboard")
        {
            new ClubLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, group,
            new ClubLeaderboardScreenView { Tabs = [level, points, workshops], Item = item, ValueTitle = value, Waiting = waiting, Empty = empty },
        }.AddGarageGround().With(
            SocialPieces.Tab(0, Icon.Club, "lbl_level", level), SocialPieces.Tab(1, Icon.Trophy, "lbl_points", points),
            SocialPieces.Tab(2, Icon.Workshop, "lbl_workshops", workshops),
            new SceneObject("heads")
            {
                Place.OnScreen(290, 144, 1566, 40), Head(24, "lbl_board_place"), Head(216, "lbl_menu_club"), Head(780, "lbl_clubleader"),
                new SceneObject("value") { Place.At(24, 0, 400, 40, Align.TopRight), value, new Localized() },
            },
            SocialPieces.List("list", place, new Column { Stretches = true, Spacing = 8 }, item.Build()), waiting, empty,
            new TopWidget().Build("lbl_club_board")));
    }

    private static SceneObject Head(float x, string key) =>
        new(key) { Place.At(x, 0, 400, 40), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };
}
