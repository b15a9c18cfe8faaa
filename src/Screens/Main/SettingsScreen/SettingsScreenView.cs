using QVX.Render;
using QVX.UI.Language;
using UI.ScreensSystem.SettingsScreen;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed partial class SettingsScreenView : ScreenView<SettingsScreenModel, SettingsScreenPresenter>
{
    private const float Width = 662;

    private readonly ToggleGroup _tiles = new();
    private readonly Toggle _account = new();
    private readonly QualityRow _low = new(QualityLevel.Low), _medium = new(QualityLevel.Medium), _high = new(QualityLevel.High);
    private readonly SelectUnitSystemItem _metric = new();
    private readonly SettingsSelectLanguageWidget _languages = new();
    private readonly Toggle _fullScreen = new();
    private readonly Button _userIdButton = new();
    private readonly Label _userId = new(), _version = new() { Role = Style.Body, Color = Style.SecondText };

    /// <summary>Only shown while a gamepad is connected.</summary>
    public Toggle Haptics { get; } = new();
    public UITabs Tabs { get; } = new();
    public VolumeRow Sfx { get; } = new();
    public VolumeRow Music { get; } = new();
    public SelectUnitSystemItem Imperial { get; } = new();

    public bool IsVolumeHeld => Sfx.Slider.IsPressed || Music.Slider.IsPressed;

    protected override SceneObject Build()
    {
        SceneObject content = new("content") { Place.OnScreen(0, 0, 1920, 1080, Align.TopLeft) };
        var column = TabTile.Column(_tiles,
            Tab(new() { IsOn = true }, Icon.Sound, "lbl_settings_sound", Page("Sound", 16,
                Sfx.Build("lbl_settings_effects", "lbl_settings_effects_desc", Presenter.OnMuteSfx, Presenter.OnChangeSfxVolume),
                Music.Build("lbl_settings_music", "lbl_settings_music_desc", Presenter.OnMuteMusic, Presenter.OnChangeMusicVolume))),
            Tab(new(), Icon.Display, "lbl_settings_picture", Page("Picture", 16,
                BuildQualities(), new SceneObject("gap") { Place.Size(0, 8) },
                ListRows.Switch(Place.Size(0, 120), "lbl_settings_full", "lbl_settings_full_desc", _fullScreen.AddClick(Presenter.OnFullScreen)))),
            Tab(new(), Icon.Wheel, "lbl_settings_driving", Page("Driving", 16,
                Caption("lbl_settings_units"), SetupMetricSelection(), new SceneObject("gap") { Place.Size(0, 8) },
                Caption("lbl_throttle_btn"), new SettingsControlView().Init(Presenter),
                ListRows.Switch(Place.Size(0, 120), "lbl_settings_shake", "lbl_settings_shake_desc", Haptics.AddClick(Presenter.OnHaptics)))),
            Tab(new(), Icon.Globe, "lbl_settings_language", Page("Language", 0, _languages.Build(Place.Size(0, 820)))),
            Tab(_account, Icon.User, "lbl_settings_account", BuildAccount(Place.OnScreen(290, 144, Width, 860, Align.TopLeft))),
            Tab(new(), Icon.Info, "lbl_settings_about", Page("About", 8,
                Link(Icon.Info, "lbl_settings_help", new Button().AddClick(Presenter.OnSupport), isInGame: true),
                Link(Icon.Lock, "lbl_privacy_title", new Button().AddClick(Presenter.OnPrivatePolicy), isInGame: true),
                Link(Icon.Check, "lbl_terms_title", new Button().AddClick(Presenter.OnTerms), isInGame: true),
                Link(Icon.Chat, "Discord", new Button().AddClick(Presenter.OnGoDiscord), isOffered: SettingsScreenPresenter.DiscordLink.Length > 0),
                Link(Icon.Globe, "Twitter", new Button().AddClick(Presenter.OnGoTwitter), isOffered: SettingsScreenPresenter.TwitterLink.Length > 0),
                Link(Icon.Globe, "Instagram", new Button().AddClick(Presenter.OnGoInstagram), isOffered: SettingsScreenPresenter.InstagramLink.Length > 0),
                ListRows.Copyable(Place.Size(0, 104), Icon.User, "lbl_settings_id", _userId, _userIdButton.AddClick(Presenter.OnCopyUserId)),
                new SceneObject("version") { Place.Size(0, 52), _version })));
        column.Add(Tabs);
        if (PublisherAccounts.AreOffered) column.Get<Column>()!.Spacing = 8; // makes room for a sixth tab and the button to quit below it
        return Motion.Screen(new("Settings")
        {
            this, new SettingsCamera(), new DarkBackground { Enabled = false }, ScreenVignette.Build(left: .96f, leftWidth: 1400, right: 0, bottom: .4f),
            new SceneObject("close") { Place.OnScreen(64, 24, 64, 64, Align.TopLeft), new Button { Role = Style.Tool, Icon = Icon.Cross }.AddClick(Presenter.OnClose) },
            new SceneObject("title") { Place.OnScreen(160, 24, 800, 64, Align.TopLeft), new Label { Role = Style.Title }, new Localized("lbl_menu_settings") },
            column, content,
            KeyHint.ForTabs(_tiles),
            new SceneObject("quit") { Place.OnScreen(64, 964, 210, 52), new Button { Icon = Icon.Cross }.AddClick(Presenter.OnQuit), new Localized("lbl_quit_btn") },
            _languages.BuildApply(),
        });

        SceneObject Tab(Toggle toggle, Icon icon, string title, SceneObject page)
        {
            Tabs.Tabs.Add(new() { Button = toggle, Content = page });
            content.Add(page);
            return TabTile.Build(toggle, _tiles, icon, title);
        }
    }

    public override void Repaint(SettingsScreenModel model)
    {
        Sfx.Repaint(model.IsSfxEnabled, model.SfxVolume);
        Music.Repaint(model.IsMusicEnabled, model.MusicVolume);
        UpdateGraphicToggles(model);
        _fullScreen.SetSilently(Window.IsFullScreen);
        Haptics.SetSilently(Services.Settings.IsHapticsEnabled);
        Haptics.Object.Parent!.SetActive(Input.PadNames.Count > 0);
        _metric.Select(Services.Settings.IsMetric);
        Imperial.Select(!Services.Settings.IsMetric);
        RepaintAccount(model);
        _userId.Text = Services.User.Id ?? "";
        _userIdButton.SetActiveSafety(Services.User.Id is not null);
        _version.Text = $"{GameTitle.Text} {model.ApplicationVersion}";
    }

    public void UpdateGraphicToggles(SettingsScreenModel model)
    {
        foreach (var row in (ReadOnlySpan<QualityRow>)[_low, _medium, _high]) row.Repaint(model.CurrentGraphicQualityLevel, model.IsQualityDetected);
    }

    protected override void OnEnable()
    {
        EnableLoading(false);
        UserInterface.Current.Select(Tabs.Tabs.Find(static tab => tab.Button.IsOn)!.Button);
    }

    private SceneObject BuildQualities()
    {
        ToggleGroup group = new();
        return new("group")
        {
            Place.Size(0, 392), group, new Column { Stretches = true, Spacing = 16 },
            _low.Build(group, Presenter.OnSelectLowQuality), _medium.Build(group, Presenter.OnSelectMediumQuality), _high.Build(group, Presenter.OnSelectHighQuality),
        };
    }

    private SceneObject SetupMetricSelection()
    {
        ToggleGroup group = new();
        return new("group")
        {
            Place.Size(0, 224), group, new Column { Stretches = true, Spacing = 16 },
            _metric.SetAction(() => Presenter.OnSelectUnits(isMetric: true)).Build(group, "lbl_units_metric", "lbl_settings_metric_desc"),
            Imperial.SetAction(() => Presenter.OnSelectUnits(isMetric: false)).Build(group, "lbl_units_imperial", "lbl_settings_imperial_desc"),
        };
    }

    private static SceneObject Page(string name, float spacing, params ReadOnlySpan<SceneObject> rows)
    {
        var page = new SceneObject(name) { Place.OnScreen(290, 144, Width, 860, Align.TopLeft), new Column { Stretches = true, Spacing = spacing } };
        foreach (var row in rows) page.Add(row);
        return page;
    }

    private static SceneObject Caption(string key) =>
        new(key) { Place.Size(0, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };

    private static SceneObject Link(Icon icon, string key, Button button, bool isInGame = false, bool isOffered = true)
    {
        var link = ListRows.Link(Place.Size(0, 84), icon, key, button, isInGame);
        link.SetActive(isOffered);
        return link;
    }
}
