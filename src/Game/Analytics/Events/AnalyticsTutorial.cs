/*
 * Reports completed tutorial steps, and passes two of them on as advertising events as well.
 * AnalyticsTutorialSteps forwards the steps that the tutorial raises to CompleteStep, which holds
 * the mapping. AnalyticsBalanceChange calls CompleteStep directly for the first car, so that step
 * does not depend on the tutorial's event.
 */
using Lanternfold.EventTracker;

namespace QVX;

/// <summary>Names of the events that measure the success of advertisements.</summary>
public static class SingularEvents
{
    public const string CompleteTutorial = "tutorial_completion";
    public const string BoughtFirstCar = "buy_first_car_tier_d";
    public const string LevelDComplete = "level_d_complete";
    public const string LevelCComplete = "level_c_complete";
    public const string LevelBComplete = "level_b_complete";
    public const string LevelAComplete = "level_a_complete";
    public const string LevelSComplete = "level_s_complete";
}

public static class AnalyticsTutorial
{
    public const string EventName = "tutorial_step_completed";
    public const string FirstCar = "1st_car_purchased";
    public const string CompleteTutorial = "tutorial_completed_popup";
    public const string AgeGatePopup = "age_gate";

    /// <summary>
    /// Sends the step in any case, then a second event for two special ids: "1st_car_purchased"
    /// also gives "buy_first_car_tier_d", while "age_gate" gives the step alone.
    /// </summary>
    public static void CompleteStep(string stepId)
    {
        Services.Analytics.TrackYk(EventName, new EventAttributes { { "tutorial_step_id", stepId } });
        if (stepId == FirstCar) Services.Analytics.TrackSingular(SingularEvents.BoughtFirstCar);
        if (stepId == CompleteTutorial) Services.Analytics.TrackSingular(SingularEvents.CompleteTutorial);
    }
}

/// <summary>The tutorial itself decides which of its steps are reported.</summary>
public sealed class AnalyticsTutorialSteps : AnalyticEvent
{
    public AnalyticsTutorialSteps()
    {
        // Kept in a local so that Dispose unsubscribes from the same object, whatever
        // Services.Tutorial returns by then.
        var tutorial = Services.Tutorial;
        On<string>(handler => tutorial.StepCompleted += handler, handler => tutorial.StepCompleted -= handler, AnalyticsTutorial.CompleteStep);
    }

    public override string EventName => AnalyticsTutorial.EventName;
}
