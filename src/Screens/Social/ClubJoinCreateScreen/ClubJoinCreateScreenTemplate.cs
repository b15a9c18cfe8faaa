using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubJoinCreateScreenTemplate
{
    [Address("Screens/ClubJoinCreateScreen")]
    private static SceneObject Build()
    {
        InputField search = new() { Icon = Icon.Search, Limit = 40 };
        Toggle hasRoom = new();
        Button clear = new() { Role = Style.Bare, Icon = Icon.Cross }, info = new() { Role = Style.Tool, Icon = Icon.Info }, board = new(),
            create = new() { Role = Style.Primary };
        ClubsListItemView club = new();
        Countdown time = new();
        UIPrice price = new();
        UiGroup fading = new();
        Label nothing = new() { Role = Style.CardHeadline, Align = Align.Center, Wraps = true, HasMarkup = false };
        SceneObject waiting = new("waiting") { Place.Fill(), new Waiting() };
        SceneObject wait = new("wait")
        {
            Place.Size(height: 64), new Panel(),
            new SceneObject("clock") { Place.At(20, 0, 28, 28, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("text") { Place.Fill(64, 0, 200), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_clubs_wait") },
            time.Build(Place.At(24, 0, 170, 48, Align.MiddleRight), Style.SmallAmount),
        };
        var rows = SocialPieces.List("rows", Place.Fill(), new Column { Stretches = true, Spacing = 8 }, club.Build());
        rows.Add(fading);
        return Motion.Screen(new SceneObject("Clubs")
        {
            new ClubJoinCreateScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new ClubJoinCreateScreenView
            {
                Search = search, ClearSearch = clear, OnlyAvailableClubsToggle = hasRoom, InfoButton = info, LeaderboardsButton = board, CreateClubButton = create,
                ClubItemView = club, JoinClubTimeout = wait, JoinClubTime = time, Price = price, List = fading, LoadingIndicator = waiting, Nothing = nothing,
            },
        }.AddGarageGround().With(
            new SceneObject("search")
            {
                Place.OnScreen(64, 144, 620, 64), search, new SceneObject("clear", active: false) { Place.At(8, 0, 48, 48, Align.MiddleRight), clear },
                new PlaceholderText { Key = "lbl_clubs_search" },
            },
            new SceneObject("room")
            {
                Place.OnScreen(724, 144, 600, 64), new SceneObject("switch") { Place.At(0, 8, 96, 48), hasRoom },
                new SceneObject("text")
                {
                    Place.Fill(left: 120), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_clubs_room"),
                },
            },
            new SceneObject("help") { Place.OnScreen(1340, 144, 64, 64), info },
            new SceneObject("clubs")
            {
                Place.OnScreen(64, 224, 1340, 792), new Column { Stretches = true, Spacing = 16 }, wait,
                new SceneObject("list") { new LayoutElement { Grows = 1 }, rows, waiting, new SceneObject("nothing") { Place.Fill(), nothing } },
            },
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
