using QVX.UI;
using Vantra;

namespace QVX.Tutorial;

/// <summary>
/// Runs the steps of the tutorial, triggered by screens or by code. Steps run one at a time, since they share their
/// popups.
/// </summary>
public sealed class UITutorialTriggers : Component
{
    private TutorialTrigger[] _tutorialTriggers = [];
    private Task _last = Task.CompletedTask;

    public static bool IsTutorialCompleted(string tutorialName) => Services.Tutorial.IsTutorialCompleted(tutorialName);

    public void ScreenOpened(BaseScreen screen)
    {
        if (Services.User.GameContext is null) return;
        var name = screen.GetType().FullName;
        if (Array.Exists(_tutorialTriggers, Matches)) Run(Matches).Forget();

        bool Matches(TutorialTrigger trigger) => trigger.TriggerType == TutorialTriggerType.ScreenOpen && trigger.ScreenTriggerType == name;
    }

    /// <summary>Runs all steps for a trigger. Completes when the player has seen them.</summary>
    public Task RunCustomTrigger(CustomTriggerId triggerId)
    {
        var name = triggerId.ToString();
        return Run(trigger => trigger.TriggerType == TutorialTriggerType.Custom && trigger.StepId == name);
    }

    protected override void OnWake() => Services.Tutorial.SetTriggers(this);

    protected override void OnStart()
    {
        _tutorialTriggers = [.. Object.GetAllBelow<TutorialTrigger>()];
        Screens.Opened += ScreenOpened;
    }

    protected override void OnDestroy() => Screens.Opened -= ScreenOpened;

    private Task Run(Func<TutorialTrigger, bool> matches)
    {
        if (!Services.Tutorial.IsEnabled) return Task.CompletedTask;
        var run = RunAfter(_last, matches);
        _last = run;
        return run;
    }

    private async Task RunAfter(Task last, Func<TutorialTrigger, bool> matches)
    {
        // Ignores errors of the previous run, which its own caller handles. Always yields, so that popups of the new screen open before the tutorial.
        await last.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding | ConfigureAwaitOptions.ContinueOnCapturedContext);
        foreach (var trigger in _tutorialTriggers)
        {
            if (!trigger.Enabled || !matches(trigger)) continue;
            if (!Services.Tutorial.AlwaysStart && IsTutorialCompleted(trigger.Name)) continue;
            if (trigger.Check()) await trigger.Execute();
        }
    }
}
