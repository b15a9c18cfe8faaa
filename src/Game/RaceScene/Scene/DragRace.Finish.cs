using QVX.UI;
using Vantra;

namespace QVX.Race;

public sealed partial class DragRace
{
    /// <summary>Seconds from the closing of the instruments to the outcome, so that the cars are still seen to cross the line.</summary>
    private const float DelayForTransitionAnimation = .25f, DelayForTransitionSlowMoAnimation = .865f;

    /// <summary>However the film goes, the result comes.</summary>
    private const double LongestFinish = 6;

    /// <summary>The outcome that counts; none while the race runs.</summary>
    public bool? IsWin { get; private set; }

    /// <summary>By the times alone. Equal ones are a loss, and so is a false start.</summary>
    public bool IsAhead
    {
        get
        {
            var (player, opponent) = (_dragRaceProvider.PlayerCar!.Vyro!.CommonCar, _dragRaceProvider.OpponentCar?.Vyro!.CommonCar);
            var (own, other) = (_dragRaceProvider.PlayerFinishedTime, _dragRaceProvider.OpponentFinishedTime);
            return own > 0 && !player.IsFalseStart && (opponent is null || opponent.IsFalseStart || other <= 0 || own < other);
        }
    }

    /// <summary>Nobody wins a duel by equal times. The back end says so only later.</summary>
    public bool IsDeadHeat => IsOnline && _dragRaceProvider.PlayerFinishedTime == _dragRaceProvider.OpponentFinishedTime;

    /// <summary>Until the cars have been seen to cross the line nothing may cover them.</summary>
    public bool ShowsFinish { get; set; } = true;

    /// <summary>The result covers the left of the picture.</summary>
    public bool ShowsPanel { get; set; }

    /// <summary>The race is over when all have arrived.</summary>
    private void CheckFinish()
    {
        if (_isFinished || !_dragRaceProvider.RaceIsFinished) return;
        _isFinished = true;
        RaceNeighbours.Current.Sound.PlayWinLose(IsAhead || IsDeadHeat);
        Finish(IsAhead);
    }

    private async void Finish(bool isWin)
    {
        try
        {
            var verdict = Exit.Judge(this, isWin);
            var longest = GameTime.UnscaledNow + LongestFinish;
            await Wait.Until(() => !ShowsFinish || GameTime.UnscaledNow > longest, Lifetime);
            await HUDScreen.Close();
            await Wait.RealSeconds(GameTime.Scale < 1 ? DelayForTransitionSlowMoAnimation : DelayForTransitionAnimation, Lifetime);
            IsWin = await verdict;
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
