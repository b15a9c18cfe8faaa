using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Race;

/// <summary>
/// Escape asks whether to leave the race, and a race on this device stands still meanwhile. So it does while the player looks at
/// another window, or his gamepad has gone.
/// </summary>
internal sealed class LeaveKey : Component
{
    /// <summary>Seconds until a car under way moves on: hands find the controls again.</summary>
    private const int Count = 3;

    private bool _isAsking;

    /// <summary>Since the frame before: the press that ends what somebody says is no question yet.</summary>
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
        GoOn();
    }

    protected override void Update()
    {
        if (_isOnTop && (Input.WentDown(Key.Escape) || Input.WentDown(PadButton.Start) || Input.WentDown(PadButton.Back))) Ask();
        else if (Input.LostPad) Pause("lbl_race_pad");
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

    /// <summary>A rival somewhere else does not wait: there a question would only be in the way.</summary>
    private void Pause(string? question = null)
    {
        if (DragRace.Current is { IsOnline: false }) Ask(question);
    }

    /// <summary>Until both cars are home, also for who waits for a slow rival. After that any press goes on, and the result has its own ways out.</summary>
    private void Ask(string? question = null)
    {
        if (_isAsking || DragRace.Current is not { DragRaceProvider.RaceIsFinished: false } race || Screens.CurrentScreen is not HUDScreen) return;
        _isAsking = true; // also while the popup goes: the key that closes it opens no other
        StopRoutines();
        if (!race.IsOnline) TimeScaler.Hold();
        ConfirmPopup.Open(question ?? GetQuestion(race), "lbl_exit_btn", () =>
        {
            GoOn();
            race.Exit.Leave();
        }, () => Stay(race), isCostly: true);
    }

    private static string GetQuestion(DragRace race) =>
        race.IsOnline ? "lbl_race_leave_duel" : race.HasSpentTicket ? "lbl_race_leave_ticket" : "lbl_race_leave";

    private void Stay(DragRace race)
    {
        if (!race.IsOnline && race.DragRaceProvider is { RaceIsStarted: true, PlayerFinishedTime: 0 }) StartRoutine(CountIn());
        else GoOn();
    }

    private IEnumerator<Wait> CountIn()
    {
        _isAsking = false;
        for (var left = Count; left > 0; left--)
        {
            Scenes.Find<HudViews>()?.StartCount.Show($"{left}", Style.Wait);
            yield return Wait.RealSeconds(1);
        }
        GoOn();
    }

    private void GoOn()
    {
        TimeScaler.Release();
        _isAsking = false;
    }
}
