using Balance;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;

namespace QVX.Cloud.Shared.Game;

/// <summary>Creates the state of a new player.</summary>
public static class NewPlayer
{
    /// <param name="playerId">A GUID. Players with any other id count as bots.</param>
    public static GameContext Create(string playerId, BalanceDatabase balance, IServerTimeProvider serverTimeProvider)
    {
        var player = StateObject.CreateObject<PlayerStateObject>(playerId, playerId, new PlayerState { Random = new Rand() });
        var stored = new StateSnapshot(
            new PlayerContextState(player, [], serverTimeProvider.GetTime()), new LocalState(), new OrvanePlayerState { IsDummy = true });

        var context = new GameContext(stored, balance, serverTimeProvider);
        context.Inventory.AddItems(context.GameBalance.PlayerInitial.InitialItems, ItemSourceType.InitialItems, nameof(NewPlayer));
        return context;
    }
}
