using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubEditScreenTemplate
{
    [Address("Screens/ClubEditScreen")]
    private static SceneObject Build()
    {
        Label title = new(), name = new() { Role = Style.CardName, HasMarkup = false, Fit = TextFit.Shrink }, tag = new() { Role = Style.CardName, HasMarkup = false };
        ClubField about = new();
        ClubEmblemView emblem = new();
        ClubLogoSelectorView emblems = new();
        UiGroup group = new();
        Button close = new(), save = new() { Role = Style.Primary };
        SceneObject waiting = new("waiting", active: false) { Place.At(10, 8, 312, 88, Align.TopRight), new Waiting() };
        var form = new SceneObject("form")
        {
            group, new Column { Stretches = true, Spacing = 24 }, PopupFrame.Head(title, close),
            new SceneObject("club")
            {
                Place.Size(height: 324), emblem.Build(),
                Caption(300, "lbl_clubs_name"), new SceneObject("name") { Place.At(300, 34, 400, 64), name },
                Caption(720, "lbl_clubs_tag"), new SceneObject("tag") { Place.At(720, 34, 184, 64), tag },
                about.Build(Place.At(300, 124, 604, 200), "lbl_clubs_about", limit: 120, "lbl_clubs_about_hint", hasManyLines: true),
            },
            new SceneObject("keep")
            {
                Place.Size(height: 96), waiting,
                new SceneObject("save") { Place.At(10, 8, 312, 88, Align.TopRight), save, new Localized("lbl_save_btn") },
            },
        };
        var popup = PopupFrame.Build(
            new("ClubEdit")
            {
                new ClubEditScreen { Options = { OpenAsPopup = true } },
                new ClubEditScreenView
                {
                    ClubNameText = name, ClubTagText = tag, Description = about, Emblem = emblem, ClubLogoSelector = emblems,
                    Form = group, CloseButton = close, ConfirmButton = save, Waiting = waiting,
                },
            },
            1000, form, emblems.Build(form));
        form.Find("head/title")!.Get<Localized>()!.Set("lbl_clubs_edit");
        return popup;
    }

    private static SceneObject Caption(float x, string key) =>
        new(key) { Place.At(x, 0, 184, 26), new Label { Role = Style.Note, Color = Style.SecondText }, new Localized(key) };
}
