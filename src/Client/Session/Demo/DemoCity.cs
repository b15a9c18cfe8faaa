using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>
/// A real back end around the demo player, with shops, leaderboards, clubs and drivers. Its own player with the same id has won the
/// whole campaign and can pay for everything.
/// </summary>
internal sealed class DemoCity
{
    private const int BoardPoints = 430;

    private readonly IMethodSerializer _wire = RemoteProtocol.CreateRemoteSerializer();
    private readonly BackEndCore _core;
    private readonly CallContext _caller;

    public DemoCity(BalanceDatabase balance, string playerId)
    {
        _core = new(new()
        {
            Balance = balance, Files = new MemoryFolder(), City = GameContent.City,
            Time = new StandingClock(), Random = new(1), AllowsAdminCommands = true,
        });
        _caller = new() { PlayerId = playerId, Client = _core.Owner };
        var items = balance.Get<GameBalance>();
        Execute(new InitializeGameContextCommand(""));
        Execute(new AdminGrantOrvaneItemCommand("ravnik_skarn", "")); // shops open with the first car
        Execute(new SetCampaignProgressCommand("") { RaceToSet = new(items.CampaignRaces[^1]) });
        foreach (var carClass in balance.GetAll<CarClassBalance>()) Execute(new AdminAdjustCurrencyCommand(new ItemAmount(carClass.DivisionCurrency, BoardPoints), ""));
        Execute(new AdminAdjustCurrencyCommand(new ItemAmount(items.ItemMapping.SoftCurrencyItem, 10_000_000), ""));
        Execute(new AdminAdjustCurrencyCommand(new ItemAmount(items.ItemMapping.HardCurrencyItem, 100_000), ""));
    }

    public TResult Ask<TResult>(ICall<TResult> call) => _wire.Deserialize<TResult>(new MemoryStream(Call(call).Payload))!;

    public FunctionAnswer Call(object call) => _core.Call(BackEndFunction.For(call), _caller, _wire.SerializeAsArray(call)) with { LastEvent = null };

    private void Execute(IAggregateCommand<GameAggregate> command) => Call(new AggregateCommandEnvelop(_caller.PlayerId, command));

    /// <summary>Stands still, so that every picture shows the same evening.</summary>
    private sealed class StandingClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DemoPlayer.Begin;
    }
}
