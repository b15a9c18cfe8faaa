using QVX.UI;
using Vantra;

namespace QVX.Tutorial;

/// <summary>
/// Holds the steps of the tutorial: those that come with a screen, and those that the game asks for. One after the other, whoever
/// asks, since they share their popups.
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
        if (Array.Exists(_tutorialTriggers, IsMeant)) Run(IsMeant).Forget();

        bool IsMeant(TutorialTrigger trigger) => trigger.TriggerType == TutorialTriggerType.ScreenOpen && trigger.ScreenTriggerType == name;
    }

    /// <summary>Completes when all that belongs to the step was seen.</summary>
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

    private Task Run(Func<TutorialTrigger, bool> isMeant)
    {
        if (!Services.Tutorial.IsEnabled) return Task.CompletedTask;
        var run = RunAfter(_last, isMeant);
        _last = run;
        return run;
    }

    private async Task RunAfter(Task last, Func<TutorialTrigger, bool> isMeant)
    {
        // Its errors belong to whoever asked for it. Never at once: what opens together with the screen comes before any lesson.
        await last.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding | ConfigureAwaitOptions.ContinueOnCapturedContext);
        foreach (var trigger in _tutorialTriggers)
        {
            if (!trigger.Enabled || !isMeant(trigger)) continue;
            if (!Services.Tutorial.AlwaysStart && IsTutorialCompleted(trigger.Name)) continue;
            if (trigger.Check()) await trigger.Execute();
        }
    }
}
