using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Names each phase in which the player does not drive yet: the wait for a rival, the burnout and the grip it earned, the line. After the
/// finish of a duel, it names the wait for a slower rival. Also says when the server is silent.
/// </summary>
public sealed class HudMessages : UiComponent
{
    private const float TimeMinShowBurnout = 1, TimeDelayBetweenMessage = .4f, TimeShowOnStart = 1.5f, TimeBeforeRival = 1;

    private IDragRaceMode _race = null!;
    private bool _isServerSilent;

    /// <summary>The message of the current phase; empty between two phases.</summary>
    private string _phase = "";

    [Authored] public required FlashText Text { get; init; }

    protected override void OnStart()
    {
        if (DragRace.Current is not { IsSetUp: true } race) return;
        _race = race.DragRaceProvider;
        (race.IsOnline && !_race.RaceIsPrepared ? WaitingOpponent() : StartGame()).Forget();
    }

    protected override void Update()
    {
        Text.Enabled = !Screens.IsInStack<DialogPopup>(); // dialogues are shown in the same place
        ReportSilence(_race is OnlineDragRaceProvider { IsServerSilent: true });
    }

    /// <summary>Says that the server is silent. The phases continue locally, and the message of the current one returns when the server answers again.</summary>
    internal void ReportSilence(bool isSilent)
    {
        if (isSilent == _isServerSilent) return;
        _isServerSilent = isSilent;
        Repaint();
    }

    private Task StartGame() => _race.IsBurnout ? BeforeBurnout() : BeforeStart();

    private async Task WaitingOpponent()
    {
        ShowMsg("lbl_hud_waiting");
        await Until(() => _race.RaceIsPrepared);
        await HideMsg();
        await StartGame();
    }

    private async Task BeforeBurnout()
    {
        ShowMsg("lbl_hud_burnout");
        await Wait.Seconds(TimeMinShowBurnout, Lifetime);
        await Until(() => _race.RaceIsPrepared);
        await HideMsg();
        await AfterBurnout();
    }

    private async Task AfterBurnout()
    {
        await Until(() => _race.RaceIsBurnouted);
        ShowMsg("lbl_grip_bonus", Object.GetAbove<HudViews>()!.Burnout.GripBonus);
        await Until(() => _race.RaceIsMovedToStart);
        await HideMsg();
        await BeforeStart();
    }

    /// <summary>Without a burnout the cars stand on the line from the first touch on.</summary>
    private async Task BeforeStart()
    {
        await Until(() => _race.RaceIsMovedToStart);
        ShowMsg("lbl_hud_ready");
        await Wait.Seconds(TimeShowOnStart, Lifetime);
        await HideMsg();
        if (_race is OnlineDragRaceProvider) await AfterFinish();
    }

    /// <summary>A rival on a server cannot be sped up. While the player waits for them, nothing else is on the screen.</summary>
    private async Task AfterFinish()
    {
        await Until(static () => DragRace.Current is { ShowsFinish: false, DragRaceProvider.RaceIsFinished: false });
        await Wait.Seconds(TimeBeforeRival, Lifetime); // otherwise it would flash if the rival is just behind
        if (!_race.RaceIsFinished) ShowMsg("lbl_hud_waiting");
    }

    private void ShowMsg(string key, params object?[] args)
    {
        _phase = Locales.Localize(key, args);
        Repaint();
    }

    private async Task HideMsg()
    {
        _phase = "";
        Repaint();
        await Wait.Seconds(TimeDelayBetweenMessage, Lifetime);
    }

    private void Repaint()
    {
        var text = _isServerSilent ? "msg_connection_title".Localize() : _phase;
        if (text.Length > 0) Text.Show(text, Style.Text);
        else Text.Hide();
    }

    private async Task Until(Func<bool> condition) => await Wait.Until(condition, Lifetime);
}
