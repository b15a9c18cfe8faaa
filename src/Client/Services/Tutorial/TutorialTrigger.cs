using QVX.Tutorial.Requirements;
using Vantra;

namespace QVX.Tutorial;

public enum TutorialTriggerType
{
    ScreenOpen = 0,

    /// <summary>Triggered by code, with a <see cref="CustomTriggerId"/>.</summary>
    Custom = 1,
}

/// <summary>A step of the tutorial. It is known by the name of its object.</summary>
public class TutorialTrigger : Component
{
    private TutorialRequirement[] _requirements = [];

    /// <summary>Argument: the step's id.</summary>
    public static event Action<string>? TutorialTriggered;

    [Authored] public TutorialTriggerType TriggerType { get; init; }

    /// <summary>The full name of the screen's class.</summary>
    [Authored] public string ScreenTriggerType { get; init; } = "";

    /// <summary>Delay before the step begins, in milliseconds.</summary>
    [Authored] public int Delay { get; init; }

    /// <summary>The name of a <see cref="CustomTriggerId"/>.</summary>
    [Authored] public string StepId { get; init; } = "";

    /// <summary>Whether to store that the step was completed; otherwise it is repeated each time.</summary>
    [Authored] public bool SavePass { get; init; } = true;

    /// <summary>Empty for a step that is not reported.</summary>
    [Authored] public string AnalyticsEventKey { get; init; } = "";

    public bool Check() => Array.TrueForAll(_requirements, requirement => requirement.Check());

    /// <summary>Shows the step. Completes when the player has seen it.</summary>
    public async Task Execute()
    {
        if (Delay > 0) await Wait.RealSeconds(Delay / 1000.0, Lifetime);
        TutorialTriggered?.Invoke(StepId);
        await ExecuteInternal();
    }

    /// <summary>Stores and reports the step after its content was shown.</summary>
    public void CompleteStep()
    {
        if (SavePass && !UITutorialTriggers.IsTutorialCompleted(Name)) Services.Tutorial.CompleteTutorial(Name);
        if (AnalyticsEventKey.Length > 0) Services.Tutorial.ReportStep(AnalyticsEventKey);
    }

    protected virtual Task ExecuteInternal() => Task.CompletedTask;

    protected override void OnWake() => _requirements = [.. Object.Components.OfType<TutorialRequirement>()];
}
