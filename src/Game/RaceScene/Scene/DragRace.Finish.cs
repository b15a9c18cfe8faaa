using QVX.UI;
using Vantra;

namespace QVX.Race;

public sealed partial class DragRace
{
    /// <summary>Seconds from the closing of the instruments to the outcome, so that the cars are still seen to cross the line.</summary>
    private const float DelayForTransitionAnimation = .25f, DelayForTransitionSlowMoAnimation = .865f;

    /// <summary>The outcome that counts; none while the race runs.</summary>
    public bool? IsWin { get; private set; }

    /// <summary>The cars are seen to cross the line: nothing may cover them.</summary>
    public bool ShowsFinish { get; set; }

    /// <summary>The result covers the left of the picture.</summary>
    public bool ShowsPanel { get; set; }

    /// <summary>The race is over when all have arrived. Equal times are a loss, and so is a false start.</summary>
    private void CheckFinish()
    {
        if (_isFinished || !_dragRaceProvider.RaceIsFinished) return;
        _isFinished = true;
        var (player, opponent) = (_dragRaceProvider.PlayerCar!.Vyro!.CommonCar, _dragRaceProvider.OpponentCar?.Vyro!.CommonCar);
        var isWin = !player.IsFalseStart &&
            (opponent is null || opponent.IsFalseStart || _dragRaceProvider.PlayerFinishedTime < _dragRaceProvider.OpponentFinishedTime);
        RaceNeighbours.Current.Sound.PlayWinLose(isWin);
        Finish(isWin);
    }

    private async void Finish(bool isWin)
    {
        try
        {
            var verdict = Exit.Judge(this, isWin);
            await HUDScreen.Close();
            await Wait.Until(() => !ShowsFinish, Lifetime);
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
