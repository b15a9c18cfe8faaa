using System.Globalization;
using QVX.Sound;
using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>
/// The first race: burnout, launch, shifts and nitro, each shown at the moment when it is needed. The game waits for the first
/// shift at a tenth of its speed.
/// </summary>
internal sealed class TutorialRaceScenario : Component
{
    // Names of the steps for analytics.
    private const string StartBurnoutThrottle = "burnout_throttle", StartThrottle = "start_throttle", ShiftGearN = "shift_{0}", RewardsScreen = "reward_screen_closed";

    private const float SlowMotion = .1f;

    /// <summary>Seconds of the intro before it pauses for the welcome, and seconds to return to full speed.</summary>
    private const float WelcomeSeconds = 3, WakeUpSeconds = .5f;

    private const double PauseBetweenShifts = .5, PauseBeforeResult = 1;

    /// <summary>Seconds after the start in which high revs do not call for a shift.</summary>
    private const double LaunchSeconds = 3;

    private ShiftJudge _judge = null!;
    private bool _hasShifted, _hasBurntNitro;

    public required IRunningRace Race { get; init; }

    protected override void OnStart()
    {
        _judge = new(Race.Car);
        TimeScaler.Set(1);
        Race.GearUpEnabled = false;
        Teach().Forget();
    }

    protected override void Update() => _hasBurntNitro |= Race.Car.IsNitroActive;

    /// <summary>Restores the normal speed and controls for the next race, wherever this one was interrupted.</summary>
    protected override void OnDestroy()
    {
        TimeScaler.Set(1);
        SetEngineSlowDown(false);
        Race.GearUpEnabled = true;
        TutorialFinger.Hide().Forget();
        Services.Tutorial.ReleaseRace();
        // A race that was driven to the end counts, even if the player left the result quickly.
        if (Race.IsFinished) Complete(CustomTriggerId.TutorialFirstRace);
        if (_hasBurntNitro) Complete(CustomTriggerId.FingerNitro);
    }

    private async Task Teach()
    {
        await Until(() => Race.HasInstruments || Race.IntroTime >= WelcomeSeconds && Screens.IsInputEnabled);
        TimeScaler.Set(0); // the intro would be over before the picture is loaded
        await Run(CustomTriggerId.RaceIntroWelcome);
        TimeScaler.Resume(WakeUpSeconds).Forget();
        await Until(() => Race.HasInstruments);
        if (Race.HasBurnout) await TeachThrottle(CustomTriggerId.RaceFirstBurnout, () => Race.IsBurnouted, isOnceEnough: true, StartBurnoutThrottle);
        await Until(() => Race.IsMovedToStart || !Race.HasBurnout); // a race without a burnout begins with the throttle
        await TeachThrottle(CustomTriggerId.RaceFirstAcceleration, () => Race.IsStarted, isOnceEnough: false, StartThrottle);
        await Pause(LaunchSeconds);
        while (!Race.IsFinished && Race.Car.Gear < Race.Car.NumGears)
        {
            await TeachShift();
            await Pause(PauseBetweenShifts);
        }
        await Until(static () => Screens.CurrentScreen is RaceResultScreen && Screens.IsInputEnabled); // no popup can open before
        await Pause(PauseBeforeResult);
        await Run(CustomTriggerId.TutorialFirstRace); // the step completes when it is shown; if it was complete before, it would not be shown
        Complete(CustomTriggerId.TutorialFirstRace);
        await Until(() => !Screens.IsInStack<RaceResultScreen>());
        Services.Tutorial.ReportStep(RewardsScreen);
    }

    /// <param name="isOnceEnough">Whether the finger disappears with the first press, or else with the end of the phase.</param>
    private async Task TeachThrottle(CustomTriggerId step, Func<bool> isOver, bool isOnceEnough, string name)
    {
        await Run(step);
        await TutorialFinger.PlayAccelFinger();
        var (isPressed, isShown) = (false, true);
        await Until(() =>
        {
            isPressed |= Race.Car.Accelerate > 0;
            if (isShown && isPressed && isOnceEnough)
            {
                isShown = false;
                TutorialFinger.Hide().Forget();
            }
            return isOver();
        });
        if (isShown) await TutorialFinger.Hide();
        if (isPressed) Services.Tutorial.ReportStep(name);
    }

    private async Task TeachShift()
    {
        var gear = Race.Car.Gear;
        if (gear > 1 && Race.Car.HasNitro && !_hasBurntNitro) await TeachNitro(gear);
        await Until(() => Race.IsFinished || _judge.IsTimeToShift(gear));
        if (Race.IsFinished) return;

        if (_hasShifted) await ShowShift();
        else await ExplainShift();
        await Until(() => Race.IsFinished || Race.Car.Gear > gear || _judge.IsTooLate(Race.Car.Gear));
        SetEngineSlowDown(false);
        TimeScaler.Set(1);
        await Until(() => Race.IsFinished || Race.Car.Gear > gear); // a late shift is needed all the more
        if (Race.Car.Gear > gear) Services.Tutorial.ReportStep(string.Format(CultureInfo.InvariantCulture, ShiftGearN, gear));
        await TutorialFinger.Hide();
    }

    /// <summary>Explains shifting while the game is paused. A player who shifts at once skips the rest of the explanation.</summary>
    private async Task ExplainShift()
    {
        _hasShifted = true;
        SetEngineSlowDown(true);
        var said = Run(CustomTriggerId.RaceFirstGearUp);
        // While the game is still slowing down, a shift would come too early, and the player would be told to repeat it.
        await Until(() => said.IsCompleted || GameTime.Scale == 0);
        await ShowShift();
        var isFollowed = false;
        await Until(() => said.IsCompleted || (isFollowed = Screens.IsInputEnabled && IsShiftPressed));
        if (isFollowed)
        {
            DialogPopup.Finish();
            Race.GearUp();
        }
        await said;
        if (!isFollowed) TimeScaler.Set(SlowMotion);
    }

    /// <summary>Whether the player wants to shift. Read from the input, because the race's own buttons are blocked during a dialogue.</summary>
    private static bool IsShiftPressed =>
        Input.WentDown(Key.Return) || Input.WentDown(Key.Up) || Input.WentDown(PadButton.South) || TutorialFinger.IsPressed;

    private async Task ShowShift()
    {
        Race.GearUpEnabled = true;
        await TutorialFinger.PlayGearUpFinger();
    }

    private async Task TeachNitro(int gear)
    {
        await TutorialFinger.PlayNitroFinger();
        await Until(() => Race.IsFinished || _hasBurntNitro || _judge.IsTimeToShift(gear));
        await TutorialFinger.Hide();
    }

    private async Task Run(CustomTriggerId step)
    {
        await Services.Tutorial.RunStep(step);
        Lifetime.ThrowIfCancellationRequested();
    }

    /// <summary>Waits in real time, because the lesson slows down the race.</summary>
    private Task Pause(double seconds) => Until(() => (seconds -= GameTime.UnscaledDelta) <= 0);

    /// <summary>Does not continue while the race is held: a dialogue would open over the question whether to leave.</summary>
    private async Task Until(Func<bool> condition) => await Wait.Until(() => !TimeScaler.IsHeld && condition(), Lifetime);

    private static void Complete(CustomTriggerId step)
    {
        if (Services.User.GameContext is not null && !Services.Tutorial.IsTutorialCompleted(step)) Services.Tutorial.CompleteTutorial(step.ToString());
    }

    private static void SetEngineSlowDown(bool isSlowed) => MusicControllerMixer.Instance?.SetEngineSlowDown(isSlowed);
}
