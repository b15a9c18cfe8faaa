using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Rows, a key and an empty list, in one language.</summary>
internal static class KitRows
{
    public static SceneObject[] Page(string language)
    {
        var page = Gallery.Page("rows", [.. Links(), .. Choices(), .. Sound(), .. Facts()]);
        return [new("language") { new Speaks { Language = language } }, .. page];
    }

    private static IEnumerable<SceneObject> Links()
    {
        yield return Heading(64, 46, "Links");
        yield return ListRows.Link(Place.At(64, 88, 662, 84), Icon.Info, "lbl_settings_help", new());
        yield return ListRows.Link(Place.At(64, 180, 662, 84), Icon.Lock, "lbl_privacy_title", new() { ShownState = ControlState.Hover });
        yield return ListRows.Link(Place.At(64, 272, 662, 84), Icon.Cross, "lbl_settings_delete", new() { IsInteractable = false });
    }

    private static IEnumerable<SceneObject> Choices()
    {
        yield return Heading(64, 388, "Choices");
        var group = new ToggleGroup();
        yield return new("qualities")
        {
            Place.At(64, 430, 662, 400), group,
            ListRows.Choice(Place.Across(0, 104), "lbl_settings_low", "lbl_settings_low_desc", new() { Group = group }),
            ListRows.Choice(Place.Across(112, 104), "lbl_settings_medium", "lbl_settings_medium_desc", new() { Group = group, IsOn = true }),
            ListRows.Choice(Place.Across(224, 84), "lbl_settings_high", "", new() { Group = group, ShownState = ControlState.Hover }),
        };
        yield return ListRows.Switch(Place.At(64, 780, 662, 104), "lbl_settings_slide", "lbl_settings_slide_desc", new());
        yield return new("key") { Place.At(64, 910, 80, 32), new KeyLabel { Text = "Enter" } };
        yield return new("keys")
        {
            Place.At(164, 910, 400, 32), new Row { Spacing = 8 },
            new SceneObject("q") { new KeyLabel { Text = "Q" } }, new SceneObject("e") { new KeyLabel { Text = "E" } },
        };
    }

    private static IEnumerable<SceneObject> Sound()
    {
        yield return Heading(774, 46, "Volumes");
        yield return ListRows.Volume(
            Place.At(774, 88, 662, 196), "lbl_settings_effects", "lbl_settings_effects_desc", new() { IsOn = true }, new() { Value = .8f }, new() { Text = "80" });
        yield return ListRows.Volume(
            Place.At(774, 300, 662, 196), "lbl_settings_music", "lbl_settings_music_desc", new(), new() { IsInteractable = false }, new() { Text = "0", Color = Style.QuietText });
    }

    private static IEnumerable<SceneObject> Facts()
    {
        yield return Heading(774, 530, "Facts, nothing there");
        yield return ListRows.Fact(Place.At(774, 572, 672, 88), Icon.Clock, "lbl_settings_in_use", new() { Text = "1 day" });
        yield return EmptyState.Build(Place.At(774, 690, 1000, 320), Icon.Box, "lbl_settings_guest", "lbl_settings_guest_desc");
    }

    private sealed class Speaks : Component
    {
        [Authored] public required string Language { get; init; }

        protected override void OnWake() => Locales.Selected = Locales.All.First(locale => locale.Code == Language);
    }
}
