using QVX.Render;
using QVX.UI.Language;
using UI.ScreensSystem.SettingsScreen;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class SettingsScreenTemplate
{
    private const float Width = 662;

    [Address("Screens/SettingsScreen")]
    private static SceneObject Build()
    {
        Button close = new() { Role = Style.Tool, Icon = Icon.Cross }, apply = new() { Role = Style.Primary };
        VolumeRow sfx = new(), music = new();
        QualityRow low = new() { Level = QualityLevel.Low }, medium = new() { Level = QualityLevel.Medium }, high = new() { Level = QualityLevel.High };
        SelectUnitSystemItem metric = new(), imperial = new();
        SettingsControlView control = new();
        SettingsSelectLanguageWidget languages = new() { ApplyButton = apply };
        AccountPieces account = new();
        Toggle fullScreen = new(), haptics = new();
        Button quit = new() { Icon = Icon.Cross }, userId = new(), help = new(), privacy = new(), terms = new(), discord = new(), twitter = new(), instagram = new();
        Label version = new() { Role = Style.Body, Color = Style.QuietText }, userIdText = new();

        ToggleGroup group = new(), qualities = new(), units = new();
        UITabs tabs = new();
        var sound = Tab(Icon.Sound, "lbl_settings_sound", Content("Sound", 16,
            sfx.Build(Place.Size(0, 196), "lbl_settings_effects", "lbl_settings_effects_desc"),
            music.Build(Place.Size(0, 196), "lbl_settings_music", "lbl_settings_music_desc")));
        var picture = Tab(Icon.Display, "lbl_settings_picture", Content("Picture", 16,
            new SceneObject("group") { Place.Size(0, 392), qualities, new Column { Stretches = true, Spacing = 16 }, low.Build(Place.Size(0, 120), qualities), medium.Build(Place.Size(0, 120), qualities), high.Build(Place.Size(0, 120), qualities) },
            new SceneObject("gap") { Place.Size(0, 8) },
            ListRows.Switch(Place.Size(0, 120), "lbl_settings_full", "lbl_settings_full_desc", fullScreen)));
        var driving = Tab(Icon.Wheel, "lbl_settings_driving", Content("Driving", 16,
            Caption("lbl_settings_units"),
            new SceneObject("group") { Place.Size(0, 224), units, new Column { Stretches = true, Spacing = 16 }, metric.Build(Place.Size(0, 104), units, "lbl_units_metric", "lbl_settings_metric_desc"), imperial.Build(Place.Size(0, 104), units, "lbl_units_imperial", "lbl_settings_imperial_desc") },
            new SceneObject("gap") { Place.Size(0, 8) },
            Caption("lbl_throttle_btn"),
            control.Build(Place.Size(0, 136)),
            ListRows.Switch(Place.Size(0, 120), "lbl_settings_shake", "lbl_settings_shake_desc", haptics)));
        var language = Tab(Icon.Globe, "lbl_settings_language", Content("Language", 0, languages.Build(Place.Size(0, 820))));
        var login = Tab(Icon.User, "lbl_settings_account", account.Build(Place.OnScreen(290, 144, Width, 860, Align.TopLeft)));
        var about = Tab(Icon.Info, "lbl_settings_about", Content("About", 8,
            Page(Icon.Info, "lbl_settings_help", help), Page(Icon.Lock, "lbl_privacy_title", privacy), Page(Icon.Check, "lbl_terms_title", terms),
            Link(Icon.Chat, "Discord", discord), Link(Icon.Globe, "Twitter", twitter), Link(Icon.Globe, "Instagram", instagram),
            ListRows.Copied(Place.Size(0, 104), Icon.User, "lbl_settings_id", userIdText, userId), new SceneObject("version") { Place.Size(0, 52), version }));
        sound.Button.IsOn = true;

        SceneObject content = new("content") { Place.OnScreen(0, 0, 1920, 1080, Align.TopLeft) };
        foreach (var tab in tabs.Tabs) content.Add(tab.Content);
        var column = TabTile.Column(group, sound.Tile, picture.Tile, driving.Tile, language.Tile, login.Tile, about.Tile);
        column.Add(tabs);
        return Motion.Screen(new("Settings")
        {
            new SettingsScreen(), new SettingsCamera(),
            new SettingsScreenView
            {
                CloseButton = close, QuitButton = quit, Tabs = tabs, FullScreen = fullScreen, Haptics = haptics, AccountTab = login.Tile, Sfx = sfx, Music = music, Low = low, Medium = medium, High = high,
                Metric = metric, Imperial = imperial, Control = control,
                Authorization = account.Authorization, ProfileDeletion = account.Deletion, OrvaneLoginButton = account.Login, GooglePGSignInButton = account.Google,
                DeleteProfileButton = account.Delete, Email = account.Email, Response = account.Response, ResponseIcon = account.ResponseIcon,
                LoadingIndicator = account.Loading, Player = account.Player, Logout = account.Logout,
                UserIdButton = userId, UserId = userIdText, SupportButton = help, PrivatePolicyButton = privacy, TermsButton = terms, DiscordButton = discord, TwitterButton = twitter, InstagramButton = instagram, Version = version,
            },
            NightVeils.Build(left: .86f, leftWidth: 1250, right: 0, bottom: .4f),
            new SceneObject("close") { Place.OnScreen(64, 24, 64, 64, Align.TopLeft), close },
            new SceneObject("title") { Place.OnScreen(160, 24, 800, 64, Align.TopLeft), new Label { Role = Style.Title }, new Localized("lbl_menu_settings") },
            column, content,
            new SceneObject("quit") { Place.OnScreen(64, 952, 210, 64, Align.BottomLeft), quit, new Localized("lbl_quit_btn") },
            new SceneObject("apply", active: false) { Place.OnScreen(1433, 888, 410, 128), apply, new Localized("lbl_settings_apply_btn") },
        });

        (Toggle Button, SceneObject Tile) Tab(Icon icon, string title, SceneObject page)
        {
            Toggle toggle = new();
            tabs.Tabs.Add(new() { Button = toggle, Content = page });
            return (toggle, TabTile.Build(toggle, group, icon, title));
        }
    }

    private static SceneObject Content(string name, float spacing, params ReadOnlySpan<SceneObject> rows)
    {
        var content = new SceneObject(name) { Place.OnScreen(290, 144, Width, 860, Align.TopLeft), new Column { Stretches = true, Spacing = spacing } };
        foreach (var row in rows) content.Add(row);
        return content;
    }

    private static SceneObject Caption(string key) =>
        new(key) { Place.Size(0, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };

    private static SceneObject Page(Icon icon, string key, Button button) => ListRows.Link(Place.Size(0, 84), icon, key, button, isInGame: true);
    private static SceneObject Link(Icon icon, string key, Button button) => ListRows.Link(Place.Size(0, 84), icon, key, button);
}
