using System.Reflection;
using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// A made-up player, so that every screen can be opened with data: by tests, the gallery and the picture taker. No back end
/// knows him; all commands are executed by the real rules.
/// </summary>
public sealed class DemoPlayer : IPlayer, IServerTimeProvider
{
    /// <summary>The same moment in every picture.</summary>
    public static readonly DateTime Begin = new(2031, 5, 14, 19, 45, 0, DateTimeKind.Utc);

    private const string Id = "7d3f0c52-0c1e-4f0e-9a53-6d1c1b1f2a01";

    private readonly GameAggregate _game = new() { Address = Id };

    /// <param name="cars">Names of their models; the first one is selected.</param>
    public DemoPlayer(BalanceDatabase balance, params ReadOnlySpan<string> cars)
    {
        _game.State = NewPlayer.Create(Id, balance, this);
        Context.Rand.Reset(1);
        Context.PlayerState.Name = "Mika";
        foreach (var asset in cars)
        {
            var car = Context.GameBalance.Cars.First(car => car.AssetName == asset);
            Context.AddCar($"demo-{asset}", Context.Cars.Count + 1, new CarState(car.Id, false, ""));
        }
        if (Context.Cars.Count > 0) Context.PlayerState.SelectedCarId = Context.Cars[0].Id;
    }

    public GameContext Context => _game.State!;
    GameContext? IPlayer.Context => Context;

    /// <summary>Stands still until somebody moves it.</summary>
    public DateTime Now { get; set; } = Begin;

    public event Action? Changed { add => Screens.DataChanged += value; remove => Screens.DataChanged -= value; }

    /// <summary>Makes the whole game play as him.</summary>
    public static async Task<DemoPlayer> SignIn(params string[] cars)
    {
        var balance = await GameContent.LoadAsync();
        var player = new DemoPlayer(balance, cars is [] ? ["velletto_sparra", "mizara_kado", "tessik_nimbo", "kettra_boxen"] : cars);
        player.Hold("soft", 48_250).Hold("hard", 320);
        Services.Set<IPlayer>(player);
        Services.Set(new UserData(TimeProvider.System));
        IBackEndLink link = new DemoBackEnd(player, new(balance, Id));
        // He lives on this thread, and so his calls are made here.
        Services.Set(new ServerData(() => Task.FromResult(link), TimeProvider.System, new(static drain => drain().Forget())));
        Services.Set(new PlayersData());
        Services.Set<ISession>(new DemoSession(player));
        Services.MakeGameServices();
        await Services.Server.AutoInitContext();
        await Services.Session.ReloadUser();
        await Task.WhenAll(Services.Dealer.AwaitInit(), Services.Club.AwaitInit());
        if (cars is []) await player.BeginJob();
        return player;
    }

    /// <summary>A car of his is being worked on, but not the one that he drives.</summary>
    private async Task BeginJob()
    {
        var free = Context.Cars.Where(car => car != Context.CurrentCar);
        if (free.Select(car => (car.Id, Upgrade: car.State.AllAvailableToInstallUpgrades.FirstOrDefault())).FirstOrDefault(car => car.Upgrade is not null) is { Id: { } id } car)
            await Services.UserWorkshop.StartUpgrade(id, car.Upgrade!.Name);
    }

    /// <summary>Sets what he has of an item.</summary>
    public DemoPlayer Hold(string item, decimal amount)
    {
        var record = Context.GameBalance.Items.First(record => record.Name == item);
        Context.Inventory.AddItem(new ItemAmount(record, amount - Context.Inventory.GetAmount(record)), ItemSourceType.Admin, nameof(DemoPlayer));
        return this;
    }

    public async Task Execute(Command command)
    {
        try
        {
            if (await _game.Execute(command) is { } executed) _game.Apply(executed);
        }
        catch (TargetInvocationException e) when (e.InnerException is { } refusal)
        {
            throw refusal;
        }
        Screens.ReportChange();
    }

    DateTime IServerTimeProvider.GetTime() => Now;
}
