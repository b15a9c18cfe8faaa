using QVX.Mobile;
using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The sample screen, loading screens and popups, with made-up contents.</summary>
internal static class ScreensPage
{
    [Address("Gallery/Screens/TimeSlip")]
    private static SceneObject[] TimeSlip() => OpensInGarage(() => TimeSlipScreen.Open([.. new[] { 11.204, 10.984, 11.731, 12.05 }.Select(TimeSpan.FromSeconds)]));

    [Address("Gallery/Screens/Splash")]
    private static SceneObject[] Splash() => Opens(SplashScreen.Open);

    [Address("Gallery/Screens/Loading")]
    private static SceneObject[] Loading() => Opens(LoadingScreen.Open);

    [Address("Gallery/Screens/Transition")]
    private static SceneObject[] Transition() => Opens(TransitionScreen.Show);

    [Address("Gallery/Popups/Confirm")]
    private static SceneObject[] Confirm() => OverGarage(() => ConfirmPopup.Open("lbl_tunsettings_saved", "lbl_save_btn"));

    [Address("Gallery/Popups/Message")]
    private static SceneObject[] Message() => OverGarage(() => MsgPopup.OpenMsg(TypeMsg.WrongConnection).Forget());

    [Address("Gallery/Popups/Info")]
    private static SceneObject[] Info() => OverGarage(() => InfoPopup.Open("lbl_notenoughcurrency"));

    [Address("Gallery/Popups/List")]
    private static SceneObject[] List() =>
        OverGarage(() => InfoListPopup.Open(LocalizationKey.WorkshopPopupTitle, LocalizationKey.WorkshopPopupInfoTexts).Forget());

    [Address("Gallery/Popups/Dialog")]
    private static SceneObject[] Dialog() => OverGarage(() =>
        DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterLo, pauseTime: true, .3f, "race_d_1_1", "race_d_1_2").Forget());

    [Address("Gallery/Popups/Wiki")]
    private static SceneObject[] Wiki() => OverGarage(() => CurrencyWikiScreen.Show("Icon_Ticket2"));

    [Address("Gallery/Popups/TextEntry")]
    private static SceneObject[] TextEntry() => OverGarage(() => new MobileInputKeyboard { TextPlaceholder = "lbl_clubmember", CharacterLimit = 16 }.Show(null, "Nova"));

    [Address("Gallery/Popups/ComingSoon")]
    private static SceneObject[] ComingSoon() => OverGarage(() => ComingSoonScreen.Open().Forget());

    [Address("Gallery/Popups/Characters")]
    private static SceneObject[] Characters()
    {
        var names = Enum.GetNames<DialogPopup.NpcType>();
        return Page("characters", [.. names.Select((name, i) => new SceneObject(name)
        {
            Place.At(100 + i % 3 * 600, 60 + i / 3 * 500, 360, 400),
            new CharacterPortrait { Character = name },
        })]);
    }

    private static SceneObject[] OverGarage(Action open) => OpensInGarage(async () =>
    {
        await TimeSlipScreen.Open([TimeSpan.FromSeconds(11.204), TimeSpan.FromSeconds(10.984)]);
        open();
    });
}
