using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubInfoPopupTemplate
{
    private const float SlotEvery = 91.5f;

    [Address("Screens/ClubInfoPopup")]
    private static SceneObject Build()
    {
        UIClubIcon emblem = new();
        Label name = new() { Role = Style.Headline, HasMarkup = false, Fit = TextFit.Shrink },
            tag = new() { Role = Style.TileTitle, Color = Style.SecondText, HasMarkup = false };
        Label leader = new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false },
            about = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, HasMarkup = false, Align = Align.TopLeft };
        Figure members = new() { Align = Align.Center }, points = new() { Align = Align.Center }, level = new() { Align = Align.Center },
            tier = new() { Align = Align.Center };
        Button close = new() { Role = Style.Tool, Icon = Icon.Cross }, copy = new() { Role = Style.Tool, Icon = Icon.Copy }, join = new() { Role = Style.Primary };
        Countdown time = new();
        ClubInfoWorkshopView[] slots = [.. Enumerable.Range(0, ClubData.MaxWorkshopSlots).Select(_ => new ClubInfoWorkshopView())];
        var places = new SceneObject("places") { Place.Size(height: 80) };
        for (var i = 0; i < slots.Length; i++) places.Add(slots[i].Build(Place.At(i * SlotEvery, 0, 80, 80)));

        SceneObject full = new("full")
        {
            Place.At(0, 8, 400, 88, Align.TopRight), new Label { Role = Style.Tab, Color = Style.SecondText, Align = Align.MiddleRight },
            new Localized("lbl_clubs_full"),
        };
        SceneObject wait = new("wait")
        {
            Place.Fill(), new Panel { Role = SocialPieces.FactBox },
            new SceneObject("clock") { Place.At(28, 0, 32, 32, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("text")
            {
                Place.Fill(76, 0, 220), new Label { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_clubs_wait"),
            },
            time.Build(Place.At(28, 0, 190, 60, Align.MiddleRight)),
        };
        SceneObject joining = new("joining") { Place.At(10, 8, 312, 88, Align.TopRight), new Waiting() };
        SceneObject foot = new("foot")
        {
            Place.Size(height: 96), full, wait, joining, new SceneObject("join") { Place.At(10, 8, 312, 88, Align.TopRight), join, new Localized("lbl_clubs_join_btn") },
        };
        SceneObject workshops = new("workshops")
        {
            new Column { Stretches = true, Spacing = 12 },
            new SceneObject("caption") { new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_workshops") }, places,
        };
        return PopupFrame.Build(
            new("ClubInfo")
            {
                new ClubInfoPopup { Options = { OpenAsPopup = true } },
                new ClubInfoPopupView
                {
                    ClubIcon = emblem, ClubName = name, LeaderName = leader, Tag = tag, ClubMates = members, ClubPoints = points, Level = level, Tier = tier,
                    Description = about,
                    ClubIsFull = full, JoinClubTimeoutRoot = wait, JoinClubTimeout = time, JoinButton = join, CloseButton = close, CopyTagButton = copy,
                    Joining = joining, Foot = foot,
                    Workshops = workshops, WorkshopSlots = [.. slots],
                },
            },
            1000,
            new SceneObject("head")
            {
                Place.Size(height: 144), emblem.Build(Place.At(-8, 0, 144, 144)), new SceneObject("name") { Place.At(160, 4, 660, 80), name },
                new SceneObject("line")
                {
                    Place.At(160, 90, 740, 48), new Row { Spacing = 16 }, new SceneObject("tag") { tag }, new SceneObject("copy") { Place.Size(48, 48), copy },
                    new SceneObject("leader") { leader },
                },
                new SceneObject("close") { Place.At(0, 0, 64, 64, Align.TopRight), close },
            },
            new SceneObject("figures")
            {
                Place.Size(height: 100), new Panel { Role = SocialPieces.FactBox },
                Named(0, members, "lbl_members"), Named(1, points, "lbl_points"), Named(2, level, "lbl_level"), Named(3, tier, "lbl_clubs_tier"),
            },
            new SceneObject("about") { about }, workshops, foot);
    }

    private static SceneObject Named(int number, Figure figure, string key) => new(key) { Place.At(number * 226, 10, 226, 80), figure, new Localized(key) };
}
