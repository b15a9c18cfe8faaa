using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The terms, the privacy notice and the help: pages of the game itself, which need no browser.</summary>
internal static class HelpPages
{
    public static void OpenTerms() => Open("lbl_terms_title", "lbl_terms_game", "lbl_terms_money", "lbl_terms_saves", "lbl_terms_others", "lbl_terms_road");
    public static void OpenPrivacy() => Open("lbl_privacy_title", "lbl_privacy_sent", "lbl_privacy_here", "lbl_privacy_age", "lbl_privacy_server");
    public static void OpenHelp() => Open("lbl_settings_help", "lbl_help_keys", "lbl_help_pad", "lbl_help_drive", "lbl_help_sound", "lbl_help_slow", "lbl_help_saves");

    private static void Open(string title, params string[] paragraphs) => InfoListPopup.Open(title, [.. paragraphs.Select(Write)]).Forget();

    /// <summary>Localises a paragraph, with the player's data folder or the buttons of their gamepad.</summary>
    private static string Write(string key) => key == "lbl_help_pad"
        ? key.Localize(Name(PadButton.RightShoulder, isTrigger: true), Name(PadButton.South), Name(PadButton.West), Name(PadButton.East))
        : key.Localize(AppData.Folder.Path);

    private static string Name(PadButton button, bool isTrigger = false)
    {
        var name = KeyName.Of(Input.PadMake, button, isTrigger);
        return Locales.Has(name) ? name.Localize() : name;
    }
}
