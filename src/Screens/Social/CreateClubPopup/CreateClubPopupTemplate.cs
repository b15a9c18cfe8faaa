using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CreateClubPopupTemplate
{
    [Address("Screens/CreateClubPopup")]
    private static SceneObject Build()
    {
        ClubField name = new(), tag = new(), about = new();
        ClubEmblemView emblem = new();
        ClubLogoSelectorView emblems = new();
        UiGroup group = new();
        Label title = new(), holding = new() { Role = Style.Body, Color = Style.SecondText };
        Button close = new(), create = new() { Role = Style.Primary };
        SceneObject waiting = new("waiting", active: false) { Place.At(10, 8, 400, 88, Align.TopRight), new Waiting() };
        var form = new SceneObject("form")
        {
            group, new Column { Stretches = true, Spacing = 24 }, PopupFrame.Head(title, close),
            new SceneObject("club")
            {
                Place.Size(height: 324), emblem.Build(),
                name.Build(Place.At(300, 0, 396, 98), "lbl_clubs_name", limit: 20), tag.Build(Place.At(720, 0, 184, 98), "lbl_clubs_tag", limit: 5),
                about.Build(Place.At(300, 124, 604, 200), "lbl_clubs_about", limit: 120, "lbl_clubs_about_hint", hasManyLines: true),
            },
            new SceneObject("found")
            {
                Place.Size(height: 96), new SceneObject("holding") { Place.At(0, 8, 460, 88), holding }, waiting,
                new SceneObject("create") { Place.At(10, 8, 400, 88, Align.TopRight), create, new Localized("lbl_clubs_create_btn") },
            },
        };
        var popup = PopupFrame.Build(
            new("CreateClub")
            {
                new CreateClubPopup
                {
                    Options = { OpenAsPopup = true }, ClubName = name, ClubTag = tag, ClubDescription = about, Emblem = emblem, ClubLogoSelector = emblems,
                    Form = group, CloseButton = close, CreateButton = create, Waiting = waiting, Holding = holding,
                },
            },
            1000, form, emblems.Build(form));
        form.Find("head/title")!.Get<Localized>()!.Set("lbl_clubs_new");
        return popup;
    }
}
