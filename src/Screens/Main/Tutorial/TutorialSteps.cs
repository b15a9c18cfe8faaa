using QVX.Tutorial;
using QVX.Tutorial.Requirements;
using Vantra;

namespace QVX.UI.Tutorial;

/// <summary>
/// The steps of the tutorial. The names of their objects are stored with the players: a step that is renamed is shown again. A step
/// that the game triggers but that is missing here shows nothing. Analytics count the steps by their own keys.
/// </summary>
internal static class TutorialSteps
{
    private const string Address = "TutorialSteps", OfferStep = "shop_featured_first_night";

    /// <summary>Milliseconds that the player has to read a result before the dialogue.</summary>
    private const int AfterResult = 2000;

    [BeforeFirstWake]
    private static void Add()
    {
        Scenes.Persistent.Add(Assets.Load<SceneObject>(Address)!.Copy());
        Scenes.Persistent.Add(Assets.Load<SceneObject>("TutorialFinger")!.Copy());
    }

    [Address(Address)]
    private static SceneObject Template() => new(Address)
    {
        new UITutorialTriggers(),
        new RaceLessons(),
        Milestone(nameof(CustomTriggerId.RaceIntroWelcome), TutorialPopup.Tutorial.WelcomePopup, "welcome_popup"),
        Dialogue(CustomTriggerId.RaceFirstBurnout, DialogPopup.NpcType.CharacterLo, "burnout"),
        Dialogue(CustomTriggerId.RaceFirstAcceleration, DialogPopup.NpcType.CharacterLo, "launch"),
        Dialogue(CustomTriggerId.RaceFirstGearUp, DialogPopup.NpcType.CharacterLo, "shift"),
        Milestone(nameof(CustomTriggerId.TutorialFirstRace), TutorialPopup.Tutorial.WellDone, "tutorial_completed_popup"),
        Dialogue(CustomTriggerId.FirstCarBought, DialogPopup.NpcType.CharacterBigRemo, "car"),
        Dialogue(CustomTriggerId.CampaignRaceStart, DialogPopup.NpcType.CharacterMara, "rival"),
        Dialogue(CustomTriggerId.RaceWin, DialogPopup.NpcType.CharacterDJKite, "won", AfterResult),
        Dialogue(CustomTriggerId.RaceLose, DialogPopup.NpcType.CharacterSol, "lost", AfterResult),
        Dialogue(CustomTriggerId.RaceFirstNitro, DialogPopup.NpcType.CharacterLittleRemo, "nitro"),
        new SceneObject(nameof(CustomTriggerId.FingerNitro))
        {
            new TutorialFingerTrigger { TriggerType = TutorialTriggerType.Custom, StepId = nameof(CustomTriggerId.FingerNitro), AnalyticsEventKey = "nitro" },
        },
        new SceneObject(OfferStep)
        {
            new TutorialPopupTrigger { ScreenTriggerType = typeof(MainScreen).FullName!, TutorialPopupContent = TutorialPopup.Tutorial.Offer, AnalyticsEventKey = "offer_popup" },
            new CampaignCompletionRequirement { CampaignRaceName = "race_1d_2_5", AcceptsLaterRaces = true }, new OfferRequirement { OfferKey = OfferStep },
        },
    };

    private static SceneObject Dialogue(CustomTriggerId step, DialogPopup.NpcType who, string text, int delay = 0)
    {
        var lesson = new SceneObject(step.ToString())
        {
            new TutorialDialogTrigger
            {
                TriggerType = TutorialTriggerType.Custom, StepId = step.ToString(), Delay = delay, Fade = 0, AnalyticsEventKey = $"{text}_dialog",
                NpcType = who, NameNpc = who.ToString().Replace("Character", "npc_").ToLowerInvariant(), Texts = [$"lbl_lesson_{text}"],
            },
        };
        // The first race is driven alone and always won; it has a closing popup of its own.
        if (step == CustomTriggerId.RaceWin) lesson.Add(new TutorialPassRequirement { BlockedTutorials = [nameof(CustomTriggerId.TutorialFirstRace)] });
        return lesson;
    }

    private static SceneObject Milestone(string step, TutorialPopup.Tutorial content, string name) => new(step)
    {
        new TutorialPopupTrigger { TriggerType = TutorialTriggerType.Custom, StepId = step, TutorialPopupContent = content, AnalyticsEventKey = name },
    };
}
