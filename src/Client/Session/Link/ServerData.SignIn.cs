using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

// Recovery after the back end was restarted while the game was running.
public sealed partial class ServerData
{
    /// <summary>The search that the back end is working on. It is lost when the back end stops.</summary>
    private volatile CancellationTokenSource? _begunMatching;

    private volatile CancellationTokenSource? _lostMatching;
    private volatile PvpAggregate? _lostDuel;
    private volatile bool _isResyncDue;

    /// <summary>
    /// Signs the same player in again, with the same session. The player only notices what was interrupted. Does nothing if the back end
    /// knows the player: the refusal of an earlier request may arrive after the sign-in, when the player is already in the next duel.
    /// </summary>
    /// <param name="internalId">The secret id that signs the player in.</param>
    public async Task SignInAgain(string internalId, string playerId)
    {
        // Bypasses the queue, because the call that needs this sign-in may be running in it.
        var aside = new RemoteConnection(Connection.Functions) { Time = Connection.Time, TimeLimit = Connection.TimeLimit, SessionId = Connection.SessionId, Failed = static _ => { } };
        var backEnd = new RemoteMethodExecutor(new RemoteMethodProvider(aside));
        if (await IsSignedIn(backEnd, playerId))
        {
            _game.InvokeAsync(ResyncIfDue);
            return;
        }
        await CheckContent();
        (_lostMatching, _lostDuel, _isResyncDue) = (_begunMatching, Journal?.Aggregate, true);
        if ((await backEnd.GetPlayerId(internalId)).PlayerId != playerId)
            throw new RemoteException("The back end returned a different player for this id.");

        // With the player's next call, the back end settles what was interrupted. The event queue must be open by then; any request opens it.
        await Link.OpenQueue(playerId).Delete(new QueuedMessage("", ""));
        _game.InvokeAsync(Resync);
    }

    /// <summary>Keeps the player signed out, and tells them why, if the back end was updated before its restart.</summary>
    private async Task CheckContent()
    {
        try
        {
            await Link.CheckContent();
        }
        catch (RemoteException e)
        {
            _game.InvokeAsync(() => Report(e));
            throw;
        }
    }

    /// <summary>Whether the back end accepts the player's calls. Throws if it does not answer.</summary>
    private static async Task<bool> IsSignedIn(IMethodExecutor backEnd, string playerId)
    {
        try
        {
            await backEnd.GetVersion(playerId);
            return true;
        }
        catch (LambdaRemoteException e) when (e.IsRefused)
        {
            return false;
        }
    }

    /// <summary>Resyncs when the back end answers again: it may have signed the player in although the answer to that was lost.</summary>
    public void ResyncIfDue()
    {
        if (_isResyncDue) Resync();
    }

    private void Resync()
    {
        _isResyncDue = false;
        _lostMatching?.Cancel();
        Services.User.Resync().Forget();
        if (_lostDuel is { } duel) End(duel).Forget();
    }

    /// <summary>Ends an interrupted duel. The back end's own event may have been sent before the queue was open; the player would keep waiting.</summary>
    private static async Task End(PvpAggregate duel)
    {
        await Services.User.ReloadState().TryExecute(); // shows the refunded stakes
        duel.Apply(PvpStakesStatusEvent.Fail("The duel was interrupted."));
    }
}
