using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubScreenTemplate
{
    private static RectTransform Content => Place.OnScreen(290, 144, 1114, 872);

    [Address("Screens/ClubScreen")]
    private static SceneObject Build()
    {
        ToggleGroup group = new();
        Toggle hall = new() { Group = group, IsOn = true }, members = new() { Group = group }, workshops = new() { Group = group };
        ClubChatView chat = new();
        SubScreenMembers allMembers = new();
        SubScreenWorkshops allWorkshops = new();
        ClubCard club = new();
        Button board = new(), garage = new() { Role = Style.Primary, Icon = Icon.Car };
        var gone = EmptyState.Build(Content, Icon.Club, "lbl_menu_noclub", "lbl_club_gone");
        return Motion.Screen(new SceneObject("Club")
        {
            new ClubScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, group,
            new ClubScreenView
            {
                Tabs = [hall, members, workshops], Hall = chat, Members = allMembers, Workshops = allWorkshops, Club = club, LeaderboardButton = board,
                WorkshopButton = garage, Gone = gone,
            },
        }.AddGarageGround().With(
            SocialPieces.Tab(0, Icon.Chat, "lbl_club_hall", hall), SocialPieces.Tab(1, Icon.User, "lbl_members", members),
            SocialPieces.Tab(2, Icon.Workshop, "lbl_workshops", workshops),
            chat.Build(Content), allMembers.Build(Content), allWorkshops.Build(Content), gone,
            club.Build(Place.OnScreen(1420, 144, 436, 508)), SocialPieces.Link(Place.OnScreen(1420, 668, 436, 84), Icon.Trophy, "lbl_leaderboard", board),
            new SceneObject("garage") { Place.OnScreen(1433, 888, 410, 128), garage, new Localized("lbl_menu_garage") },
            new TopWidget().Build("lbl_menu_club")));
    }
}
