using QVX.UI;
using Vantra;

namespace QVX.Race;

public sealed partial class DragRace
{
    /// <summary>Seconds from the closing of the instruments to the outcome, so that the cars are still seen to cross the line.</summary>
    private const float DelayForTransitionAnimation = .25f, DelayForTransitionSlowMoAnimation = .865f;

    /// <summary>Seconds after which the result is shown, whatever the film does.</summary>
    private const double FinishTimeout = 6;

    /// <summary>Seconds that the outcome waits for the back end's verdict. The result screen waits longer.</summary>
    private const double VerdictTimeout = 1;

    /// <summary>The outcome that is shown to the player; null while the race runs.</summary>
    public bool? IsWin { get; private set; }

    /// <summary>Whether the player is ahead by the times alone. Equal times are a loss, and so is a false start.</summary>
    public bool IsAhead
    {
        get
        {
            var (player, opponent) = (_dragRaceProvider.PlayerCar!.Vyro!.CommonCar, _dragRaceProvider.OpponentCar?.Vyro!.CommonCar);
            var (own, other) = (_dragRaceProvider.PlayerFinishedTime, _dragRaceProvider.OpponentFinishedTime);
            return own > 0 && !player.IsFalseStart && (opponent is null || opponent.IsFalseStart || other <= 0 || own < other);
        }
    }

    /// <summary>Whether an online duel has ended with equal times, so that nobody wins. The back end says so only later.</summary>
    public bool IsDeadHeat => IsOnline && _dragRaceProvider.PlayerFinishedTime == _dragRaceProvider.OpponentFinishedTime;

    /// <summary>Whether the cars still have to be seen crossing the line. As long as that is so, nothing may cover them.</summary>
    public bool ShowsFinish { get; set; } = true;

    /// <summary>Whether the result covers the left of the picture.</summary>
    public bool ShowsPanel { get; set; }

    /// <summary>Ends the race when all cars have finished.</summary>
    private void CheckFinish()
    {
        if (_isFinished || !_dragRaceProvider.RaceIsFinished) return;
        _isFinished = true;
        RaceDependencies.Current.Sound.PlayWinLose(IsAhead || IsDeadHeat);
        Finish(IsAhead);
    }

    private async void Finish(bool isWin)
    {
        try
        {
            var verdict = Exit.ConfirmResult(this, isWin);
            var timeout = GameTime.UnscaledNow + FinishTimeout;
            await Wait.Until(() => !ShowsFinish || GameTime.UnscaledNow > timeout, Lifetime);
            await HUDScreen.Close();
            await Wait.RealSeconds(GameTime.Scale < 1 ? DelayForTransitionSlowMoAnimation : DelayForTransitionAnimation, Lifetime);
            timeout = GameTime.UnscaledNow + VerdictTimeout;
            await Wait.Until(() => verdict.IsCompleted || GameTime.UnscaledNow > timeout, Lifetime);
            IsWin = verdict.IsCompleted ? await verdict : isWin;
            Lifetime.ThrowIfCancellationRequested();
            Exit.ShowResult(this);
        }
        catch (OperationCanceledException) { } // the scene has gone
        catch (Exception e)
        {
            GiveUp(e);
        }
    }
}
