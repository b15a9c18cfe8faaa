using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Calls.Stakes;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>
/// Calls a back end in the same process. The usual calls go over the link as everywhere; the additional ones access it directly.
/// </summary>
public sealed class LocalMethodExecutor(BackEndCore core, IMethodProvider methods) : RemoteMethodExecutor(methods)
{
    public override bool IsLocal => true;

    /// <summary>Returns a copy of the player's game that follows the back end's clock. Creates the game of a new player.</summary>
    public Task<GameContext> FetchContext(string playerId, string[]? balanceUrls = null) => Task.FromResult(core.RunForPlayer(playerId, new CallContext(), request =>
    {
        if (!request.HasGame) NewGame.Begin(request);
        return new GameContext(GetAsSerialized(request.Game.StateSnapshot), core.Setup.Balance, new CoreClock(core)) { SuppressEvents = true };
    }));

    /// <summary>Returns a copy as an answer would deliver it: it shares nothing with the original.</summary>
    public static T GetAsSerialized<T>(T record) where T : class => DeepCopy.Of(record);

    public Task<StakesStatusCallResult> GetStakesStatus(string playerId, string matchId) =>
        Task.FromResult(core.Duels.FindStakes(playerId, matchId) is { } stakes ? new StakesStatusCallResult(stakes) : StakesStatusCallResult.Fail("There is no such duel."));

    /// <summary>Answers when it is the player's turn, or the betting is over.</summary>
    public async Task<StakesWaitStakeResult> WaitForPlayerTurnToStake(string playerId, string matchId, CancellationToken cancellation = default)
    {
        while (core.Duels.FindStakes(playerId, matchId) is { } stakes)
        {
            if (stakes.PlayerIdTurn == playerId) return new StakesWaitStakeResult();
            await Task.Delay(BackEndCore.TickInterval, core.Setup.Time, cancellation);
        }
        return StakesWaitStakeResult.Fail("There is no such duel.");
    }

    public Task<TryMakeStakeCallResult> TryCommitStake(string playerId, string matchId, ItemAmount stake) => Task.FromResult(
        core.Duels.TryStake(playerId, matchId, stake) is { } obstacle ? TryMakeStakeCallResult.Fail(obstacle)
        : core.Duels.FindStakes(playerId, matchId) is { } stakes ? new TryMakeStakeCallResult(stakes)
        : TryMakeStakeCallResult.Fail("There is no such duel."));

    private sealed class CoreClock(BackEndCore core) : IServerTimeProvider
    {
        public DateTime GetTime() => core.Now;
    }
}
