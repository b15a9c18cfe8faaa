using QVX.Tests.Ui;
using QVX.UI;
using QVX.UI.Language;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Must not run in parallel: stored settings apply to the whole process.</summary>
[Collection(nameof(StartTests))]
public sealed class SettingsScreenTests : IDisposable
{
    private readonly ScreenStage _stage = new();

    static SettingsScreenTests() => GameApp.Register();

    public SettingsScreenTests()
    {
        AppData.Preferences.Delete(SettingsData.SettingPrefs);
        Locales.Selected = Locales.All[0];
        _stage.Finish(ShopItemInfoPopup.Open()); // any screen to return to
        _stage.Finish(SettingsScreen.Show());
        _stage.Run(1);
    }

    private static SettingsScreenView View => SettingsScreen.Screen.View!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void VolumesApplyImmediatelyAreSavedAndReturnAfterMuting()
    {
        _stage.Press(Key.Right); // selects the first slider of the tab
        _stage.Press(Key.Left);
        Assert.Equal((.45f, "45"), (Services.Settings.SfxVolume, View.Sfx.Value.Text));

        View.Sfx.Toggle.IsOn = false;
        _stage.Run(.1);
        Assert.Equal((0, "0", false), (View.Sfx.Slider.Value, View.Sfx.Value.Text, View.Sfx.Slider.IsInteractable));
        Assert.False(SettingsData.Load().IsSoundEnabled);
        View.Sfx.Toggle.IsOn = true;
        _stage.Run(.1);
        Assert.Equal(45, View.Sfx.Slider.Value);

        View.Imperial.Toggle.IsOn = true;
        _stage.Press(Key.Escape);
        _stage.Run(1);
        Assert.False(SettingsScreen.Screen.IsActive);
        var stored = SettingsData.Load();
        Assert.Equal((.45f, true, false), (stored.SfxVolume, stored.IsSoundEnabled, stored.IsMetric));
    }

    [Theory]
    [InlineData(true, "lbl_notice_temporary")]
    [InlineData(false, "lbl_quit_game")]
    public void QuittingTellsThePlayerWhatHappensToTheirProfile(bool isTemporary, string question)
    {
        var folder = Directory.CreateTempSubdirectory("quit-").FullName;
        if (!isTemporary) AppData.UseForThisGame(folder);
        SettingsScreen.GetPresenter().OnQuit();
        _stage.Run(.5);
        Assert.Equal(question, ConfirmPopup.GetPresenter().Model.MessageTextKey);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(true, "de", 5)]
    [InlineData(false, "en", -1)]
    public void ALanguageIsPreviewedAndOnlyKeptWhenApplied(bool applies, string stays, int stored)
    {
        View.Tabs.Tabs[3].Button.IsOn = true;
        _stage.Run(.2);
        SettingsScreen.Screen.Object.GetAllBelow<SelectLanguageItem>().First(static row => row.Language.Text == "Deutsch").Toggle.IsOn = true;
        _stage.Run(.2);
        var widget = SettingsScreen.Screen.Object.GetBelow<SettingsSelectLanguageWidget>()!;
        Assert.Equal(("de", true), (Locales.Selected.Code, widget.ApplyButton.Object.ActiveSelf));

        if (applies) widget.Presenter.ApplyLanguage();
        else _stage.Press(Key.Escape);
        _stage.Run(1);
        Assert.False(SettingsScreen.Screen.IsActive);
        Assert.Equal((stays, stored), (Locales.Selected.Code, SettingsData.Load().CurrentLanguage));
    }

    /// <summary>Players must be able to read the terms that they accept.</summary>
    [Theory, InlineData(""), InlineData("https://quarter-to-midnight.example/terms")]
    public void TheTermsCanBeReadWithoutABrowser(string address)
    {
        Services.GameUrls.TermsOfServicesUrl = address;
        LinkToTermsOfService.Open();
        _stage.Run(1);
        Assert.IsType<InfoListPopup>(Screens.CurrentScreen);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void OnlyTheSelectedPageIsVisibleAndVibrationNeedsAGamepad(bool hasGamepad)
    {
        if (hasGamepad) Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        _stage.Run(.1);
        foreach (var chosen in View.Tabs.Tabs.Where(static tab => tab.Button.Object.ActiveInHierarchy))
        {
            chosen.Button.IsOn = true;
            _stage.Run(.1);
            Assert.Equal([chosen], View.Tabs.Tabs.Where(static tab => tab.Content.ActiveSelf));
            if (chosen.Content.Name == "Driving") Assert.Equal(hasGamepad, View.Haptics.Object.ActiveInHierarchy);
        }
    }

    [Theory]
    [InlineData("nova@vale")]
    [InlineData("nova vale@vale.example")]
    [InlineData("nova@vale.e")]
    [InlineData("@vale.example")]
    [InlineData("nova+cars@vale.example", true)]
    [InlineData("nova@mail.north-vale.example", true)]
    [InlineData("nova@vale.photography", true)]
    public void OnlyAnInvalidAddressIsRefused(string address, bool isValid = false)
    {
        SettingsScreen.GetPresenter().OnOrvaneLoginByEmail(address);
        Assert.Equal(!isValid, SettingsScreen.GetPresenter().Model.Status == SettingsScreenModel.ResponseStatus.WrongEmail);
    }
}
