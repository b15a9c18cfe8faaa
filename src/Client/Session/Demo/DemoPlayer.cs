using System.Reflection;
using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// A demo player, with whom tests, the gallery and the picture taker can open every screen with data. No back end stores the
/// player; all commands are executed by the real rules.
/// </summary>
public sealed class DemoPlayer : UserData, ICommandsExecutor, IServerTimeProvider
{
    /// <summary>The start time, the same in every picture.</summary>
    public static readonly DateTime Begin = new(2031, 5, 14, 19, 45, 0, DateTimeKind.Utc);

    private const string DemoId = "7d3f0c52-0c1e-4f0e-9a53-6d1c1b1f2a01";

    private readonly GameAggregate _game = new() { Address = DemoId };

    /// <param name="cars">The names of the cars' models; the first car is selected.</param>
    public DemoPlayer(BalanceDatabase balance, params ReadOnlySpan<string> cars) : base(TimeProvider.System)
    {
        Executor = this;
        _game.State = NewPlayer.Create(DemoId, balance, this);
        OnLoaded();
        Game.Rand.Reset(1);
        Game.PlayerState.Name = "Mika";
        foreach (var asset in cars)
        {
            var car = Game.GameBalance.Cars.First(car => car.AssetName == asset);
            Game.AddCar($"demo-{asset}", Game.Cars.Count + 1, new CarState(car.Id, false, ""));
        }
        if (Game.Cars.Count > 0) Game.PlayerState.SelectedCarId = Game.Cars[0].Id;
    }

    public override GameAggregate Aggregate => _game;

    /// <summary>Whether the player can sign in with the publisher.</summary>
    public bool HasPublisher { get; set; } = !AppEnvironment.IsLocal(AppConfig.Environment);

    /// <summary>The current time. Stands still until it is set.</summary>
    public DateTime Now { get; set; } = Begin;

    /// <summary>How long each call takes, to see how pages load. Applies to all demo players in this game.</summary>
    public static int FramesPerCall
    {
        get => GameLoop.Current.Part<Delay>().Frames;
        set => GameLoop.Current.Part<Delay>().Frames = value;
    }

    /// <summary>Creates a demo player and signs the whole game in as that player.</summary>
    public static async Task<DemoPlayer> SignIn(params string[] cars)
    {
        var balance = await GameContent.LoadAsync();
        var player = new DemoPlayer(balance, cars is [] ? ["velletto_sparra", "mizara_kado", "tessik_nimbo", "kettra_boxen"] : cars);
        player.SetAmount("soft", 48_250).SetAmount("hard", 320);
        Services.Set<UserData>(player);
        IBackEndLink link = new DemoBackEnd(player, new(balance, DemoId));
        // The player belongs to this thread, so calls are made on it, too.
        Services.Set(new ServerData(() => Task.FromResult(link), TimeProvider.System, new(static drain => drain().Forget())));
        Services.Set(new PlayersData());
        Services.MakeGameServices();
        await Services.Server.AutoInitContext();
        await player.ReloadUser();
        await Task.WhenAll(Services.Dealer.AwaitInit(), Services.Club.AwaitInit());
        if (cars is []) await player.BeginJob();
        return player;
    }

    /// <summary>Starts a workshop job on one of the player's cars, but not on the current one.</summary>
    private async Task BeginJob()
    {
        var free = Game.Cars.Where(car => car != Game.CurrentCar);
        if (free.Select(car => (car.Id, Upgrade: car.State.AllAvailableToInstallUpgrades.FirstOrDefault())).FirstOrDefault(car => car.Upgrade is not null) is { Id: { } id } car)
            await Services.UserWorkshop.StartUpgrade(id, car.Upgrade!.Name);
    }

    /// <summary>Sets the amount of an item that the player has.</summary>
    public DemoPlayer SetAmount(string item, decimal amount)
    {
        var record = Game.GameBalance.Items.First(record => record.Name == item);
        Game.Inventory.AddItem(new ItemAmount(record, amount - Game.Inventory.GetAmount(record)), ItemSourceType.Admin, nameof(DemoPlayer));
        return this;
    }

    /// <summary>Raises an event as if the back end had sent it.</summary>
    public void RaiseServerEvent(IAggregateEvent evt) => OnServerEvent(this, evt);

    /// <summary>Does nothing, because the player is not stored. A reload only refreshes the services.</summary>
    public override Task LoadJournal(string address) => Task.CompletedTask;

    async Task ICommandsExecutor.Execute(AggregateCommandEnvelop envelop, CancellationToken cancellationToken)
    {
        try
        {
            if (await _game.Execute((IAggregateCommand<GameAggregate>)envelop.Command!) is { } executed) _game.Apply(executed);
        }
        catch (TargetInvocationException e) when (e.InnerException is { } refusal)
        {
            throw refusal;
        }
        Screens.ReportChange();
    }

    DateTime IServerTimeProvider.GetTime() => Now;

    private sealed class Delay
    {
        public int Frames;
    }
}
