using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubJoinCreateScreenTemplate
{
    [Address("Screens/ClubJoinCreateScreen")]
    private static SceneObject Build()
    {
        ClubsView clubs = new();
        Button info = new() { Role = Style.Tool, Icon = Icon.Info }, board = new(), create = new() { Role = Style.Primary };
        UIPrice price = new();
        return Motion.Screen(new SceneObject("Clubs")
        {
            new ClubJoinCreateScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new ClubJoinCreateScreenView { ClubsView = clubs, InfoButton = info, LeaderboardsButton = board, CreateClubButton = create, Price = price },
        }.AddGarageGround().With(clubs.Build()).With(
            new SceneObject("help") { Place.OnScreen(1340, 144, 64, 64), info },
            new SceneObject("own")
            {
                Place.OnScreen(1420, 144, 436, 472), new Panel(),
                Emblem("Icons/Clubs/cat", 28, 57, 104), Emblem("Icons/Clubs/bolt", 138, 24, 160), Emblem("Icons/Clubs/star", 304, 57, 104),
                new SceneObject("title") { Place.At(28, 208, 380, 60), new Label { Role = Style.CardHeadline, Fit = TextFit.Shrink }, new Localized("lbl_clubs_own") },
                new SceneObject("text")
                {
                    Place.At(28, 272, 380, 112), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft },
                    new Localized("lbl_clubs_own_desc"),
                },
                price.Build(Place.At(28, 394, 380, 56)),
            },
            SocialPieces.Link(Place.OnScreen(1420, 632, 436, 84), Icon.Trophy, "lbl_leaderboard", board),
            new SceneObject("create") { Place.OnScreen(1433, 888, 410, 128), create, new Localized("lbl_clubs_create_btn") },
            new TopWidget().Build("lbl_clubs_title")));
    }

    private static SceneObject Emblem(string address, float x, float y, float size) => new(address)
    {
        Place.At(x, y, size, size), new Image { Sprite = Assets.Load<Sprite>(address) },
    };
}
