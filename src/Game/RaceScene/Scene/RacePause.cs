using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Race;

/// <summary>
/// Asks whether to leave the race when the player presses Escape, and pauses a race on this device meanwhile. It is also paused when the
/// player looks at another window, or the gamepad is disconnected. A duel continues behind the question, and closes it at its end. A close
/// finish cannot be paused: the player no longer drives then, and the instruments are closed.
/// </summary>
internal sealed class RacePause : Component
{
    /// <summary>Seconds before a car continues that drives or is about to start, so that the player's hands find the controls again.</summary>
    private const int Count = 3;

    private bool _isAsking;

    /// <summary>Whether the HUD was on top in the last frame as well: the press that closes a dialogue must not open the question.</summary>
    private bool _isOnTop;

    protected override void OnEnable()
    {
        Window.PauseChanged += OnPause;
        Window.FocusChanged += OnFocus;
    }

    protected override void OnDisable()
    {
        Window.PauseChanged -= OnPause;
        Window.FocusChanged -= OnFocus;
        Resume();
    }

    protected override void Update()
    {
        if (_isOnTop && (Input.WentDown(Key.Escape) || Input.WentDown(PadButton.Start) || Input.WentDown(PadButton.Back))) Ask();
        else if (Input.LostPad) Pause("lbl_race_pad");
        // A duel continues behind the question, which would appear again between the outcome and the result.
        else if (_isAsking && DragRace.Current is { DragRaceProvider.RaceIsFinished: true } && Screens.CurrentScreen is ConfirmPopup) ConfirmPopup.Close().Forget();
        _isOnTop = Screens.CurrentScreen is HUDScreen;
    }

    private void OnPause(bool isPaused)
    {
        if (isPaused) Pause();
    }

    private void OnFocus(bool hasFocus)
    {
        if (!hasFocus) Pause();
    }

    /// <summary>
    /// Does nothing online, where the rival does not wait, and after the player's own finish, when they have nothing left to
    /// control and expect to find the result.
    /// </summary>
    private void Pause(string? question = null)
    {
        if (DragRace.Current is { IsOnline: false, DragRaceProvider.PlayerFinishedTime: 0 }) Ask(question);
    }

    /// <summary>Possible until both cars have finished. After that any press continues, and the result has exits of its own.</summary>
    private void Ask(string? question = null)
    {
        if (_isAsking || DragRace.Current is not { DragRaceProvider.RaceIsFinished: false } race || Screens.CurrentScreen is not HUDScreen) return;
        _isAsking = true; // stays set while the popup closes, so that the key that closes it opens no other
        StopRoutines();
        if (!race.IsOnline) TimeScaler.Hold();
        ConfirmPopup.Open(question ?? GetQuestion(race), "lbl_exit_btn", () =>
        {
            Resume();
            race.Exit.Leave();
        }, () => ContinueRace(race), isCostly: true);
    }

    private static string GetQuestion(DragRace race) =>
        race.IsOnline ? "lbl_race_leave_duel" : race.HasSpentTicket ? "lbl_race_leave_ticket" : "lbl_race_leave";

    private void ContinueRace(DragRace race)
    {
        if (!race.IsOnline && race.DragRaceProvider is { RaceIsPrepared: true, TimeToStart: < 1, PlayerFinishedTime: 0 }) StartRoutine(CountDown());
        else Resume();
    }

    private IEnumerator<Wait> CountDown()
    {
        _isAsking = false;
        for (var left = Count; left > 0; left--)
        {
            Scenes.Find<HudViews>()?.StartCount.Show($"{left}", Style.Wait);
            yield return Wait.RealSeconds(1);
        }
        Resume();
    }

    private void Resume()
    {
        TimeScaler.Release();
        _isAsking = false;
    }
}
