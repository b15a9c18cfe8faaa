using QVX.Tutorial;
using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>What a new player is shown on the first evening.</summary>
internal static class LessonPages
{
    [Address("Gallery/Lessons/Welcome")]
    private static SceneObject[] Welcome() => OverScreen(() => TutorialPopup.OpenTutorial(TutorialPopup.Tutorial.WelcomePopup));

    [Address("Gallery/Lessons/Done")]
    private static SceneObject[] Done() => OverScreen(() => TutorialPopup.OpenTutorial(TutorialPopup.Tutorial.WellDone));

    [Address("Gallery/Lessons/Offer")]
    private static SceneObject[] Offer() => OverScreen(() => TutorialPopup.OpenTutorial(TutorialPopup.Tutorial.Offer));

    [Address("Gallery/Lessons/Dialog")]
    private static SceneObject[] Dialog() => OverScreen(() => TutorialDialog.Open("lbl_lesson_shift_title", "lbl_lesson_shift"));

    [Address("Gallery/Lessons/Throttle")]
    private static SceneObject[] Throttle() => OverRace("Line", TutorialFinger.PlayAccelFinger);

    [Address("Gallery/Lessons/Shift")]
    private static SceneObject[] Shift() => OverRace("Race", TutorialFinger.PlayGearUpFinger);

    [Address("Gallery/Lessons/Nitro")]
    private static SceneObject[] Nitro() => OverRace("Race", TutorialFinger.PlayNitroFinger);

    private static SceneObject[] OverScreen(Func<Task> open) => OpensInGarage(async () =>
    {
        await TimeSlipScreen.Open([TimeSpan.FromSeconds(11.204), TimeSpan.FromSeconds(10.984)]);
        await open();
    });

    private static SceneObject[] OverRace(string moment, Func<Task> point)
    {
        var race = (SceneObject[])Catalogue.Find($"Gallery/Hud/{moment}")!.Make();
        // The made-up driver has never touched the throttle, and would still be asked to.
        if (moment == "Race") race[^1].Find("HUD/hint")!.SetActive(false);
        return [.. race, new("finger") { new ScreenOpener { Open = point } }];
    }
}
