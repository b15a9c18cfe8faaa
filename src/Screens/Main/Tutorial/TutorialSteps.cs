using QVX.Tutorial;
using QVX.Tutorial.Requirements;
using Vantra;

namespace QVX.UI.Tutorial;

/// <summary>
/// The steps of the tutorial. Their objects' names are stored with the players: a step that is renamed comes again. What the game
/// asks for and is not here shows nothing.
/// </summary>
internal static class TutorialSteps
{
    private const string Address = "TutorialSteps", OfferStep = "shop_featured_first_night";

    [BeforeFirstWake]
    private static void Add()
    {
        Scenes.Kept.Add(Assets.Load<SceneObject>(Address)!.Copy());
        Scenes.Kept.Add(Assets.Load<SceneObject>("TutorialFinger")!.Copy());
    }

    [Address(Address)]
    private static SceneObject Template() => new(Address)
    {
        new UITutorialTriggers(),
        new RaceLessons(),
        Milestone(nameof(CustomTriggerId.RaceIntroWelcome), TutorialPopup.Tutorial.WelcomePopup),
        Milestone(nameof(CustomTriggerId.TutorialFirstRace), TutorialPopup.Tutorial.WellDone),
        new SceneObject(nameof(CustomTriggerId.FingerNitro))
        {
            new TutorialFingerTrigger { TriggerType = TutorialTriggerType.Custom, StepId = nameof(CustomTriggerId.FingerNitro) },
        },
        new SceneObject(OfferStep)
        {
            new TutorialPopupTrigger { ScreenTriggerType = typeof(MainScreen).FullName!, TutorialPopupContent = TutorialPopup.Tutorial.Offer },
            new CampaignCompletionRequirement { CampaignRaceName = "race_1d_2_5" },
        },
    };

    private static SceneObject Milestone(string step, TutorialPopup.Tutorial content) => new(step)
    {
        new TutorialPopupTrigger { TriggerType = TutorialTriggerType.Custom, StepId = step, TutorialPopupContent = content },
    };
}
