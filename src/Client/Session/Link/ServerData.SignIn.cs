using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

// What a back end must be told that was started again while the game went on.
public sealed partial class ServerData
{
    /// <summary>The search that the back end works on; it forgets it when it ends.</summary>
    private volatile CancellationTokenSource? _begunMatching;

    private volatile CancellationTokenSource? _lostMatching;
    private volatile PvpAggregate? _lostDuel;
    private volatile bool _isLookDue;

    /// <summary>The player is the same, and so is the run of his game. He notices nothing but what was cut off.</summary>
    /// <param name="internalId">Signs him in: a secret.</param>
    public async Task SignInAgain(string internalId, string playerId)
    {
        (_lostMatching, _lostDuel, _isLookDue) = (_begunMatching, Journal?.Aggregate, true);
        // Beside the queue: whoever asks for this may have his turn in it.
        var aside = new RemoteConnection(Connection.Functions) { Time = Connection.Time, TimeLimit = Connection.TimeLimit, SessionId = Connection.SessionId, Failed = static _ => { } };
        if ((await new RemoteMethodExecutor(new RemoteMethodProvider(aside)).GetPlayerId(internalId)).PlayerId != playerId)
            throw new RemoteException("The back end knows another player by this id.");

        // With his next call the back end settles what its end has cut off. His queue must be open by then, which any word to it does.
        await Link.OpenQueue(playerId).Delete(new QueuedMessage("", ""));
        _game.InvokeAsync(LookAgain);
    }

    /// <summary>The back end answers again. It may have signed the player in although the answer to that was lost, and would not ask him to do so once more.</summary>
    public void LookIfDue()
    {
        if (_isLookDue) LookAgain();
    }

    private void LookAgain()
    {
        _isLookDue = false;
        _lostMatching?.Cancel();
        Services.User.LookAgain().Forget();
        if (_lostDuel is { } duel) End(duel).Forget();
    }

    /// <summary>The back end tells it, too, but perhaps before this player's queue was open: then he would wait for the race.</summary>
    private static async Task End(PvpAggregate duel)
    {
        await Services.User.ReloadState().TryExecute(); // brings the stakes back
        duel.Apply(PvpStakesStatusEvent.Fail("The duel was cut off."));
    }
}
