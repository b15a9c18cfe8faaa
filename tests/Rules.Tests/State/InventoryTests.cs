using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using QVX.Serialization;

namespace QVX.Tests.Balance;

public class InventoryTests
{
    private static readonly CurrencyItem Coin = new("coin"), Gem = new("gem") { MaxInventoryAmount = 10 }, Ticket = new("ticket");

    private readonly Player _player = new();
    private readonly List<string> _changes = [];

    private ItemInventory Inventory => _player.Inventory;

    public InventoryTests() => Inventory.ItemChanged += (amount, source) => _changes.Add($"{amount} {source.SourceType}");

    [Theory]
    [InlineData(8, 5, true, 10, "gem_x5 Shop")]
    [InlineData(8, 2, false, 10, "gem_x2 Shop")]
    [InlineData(12, 1, true, 12, null)]
    [InlineData(5, 0, false, 5, null)]
    [InlineData(5, -3, true, 2, "gem_x-3 Shop")]
    [InlineData(5, -7, false, 0, null)]
    public void ChangesRespectTheLimitAndRaiseEvents(int held, int change, bool result, int left, string? announced)
    {
        _player.Start();
        Inventory.AddItemWithOverflow(new ItemAmount(Gem, held), ItemSourceType.Admin, "test");
        _changes.Clear();

        Assert.Equal(result, Inventory.AddItem(new ItemAmount(Gem, change), ItemSourceType.Shop, "test"));
        Assert.Equal(left, Inventory.GetAmount(Gem));
        Assert.Equal(announced is null ? [] : [announced], _changes);
    }

    [Fact]
    public void UnknownItemsAreRefusedOrSkipped()
    {
        _player.Start();
        ItemArray items = [ItemAmount.None, new ItemAmount(Coin, 1)];

        Assert.Throws<ArgumentException>("item", () => Inventory.AddItem(ItemAmount.None, ItemSourceType.Shop, "test"));
        Assert.Throws<ArgumentException>("item", () => Inventory.AddItemsWithOverflow(items, ItemSourceType.Shop, "test"));
        Assert.False(Inventory.AddItems(items, ItemSourceType.Shop, "test"));
        Assert.Equal(["coin_x1 Shop"], _changes);
    }

    [Fact]
    public void AStoredInventoryLosesItemsThatNoLongerExistAndTakesThePublishersBalances()
    {
        var stored = new Player();
        stored.Start();
        ItemArray items = [new ItemAmount(Coin, 3), new ItemAmount(new CurrencyItem("shell"), 9)];
        stored.Inventory.AddItemsWithOverflow(items, ItemSourceType.Admin, "test");
        _player.Inventory = Serializer.DeserializeFromJson<ItemInventory>(Serializer.SerializeToJson(stored.Inventory))!;

        var state = new OrvanePlayerState { Currencies = [new("COIN", 7), new("GEM", 2), new("pearl", 1)] };
        _player.Start(state);
        Inventory.ItemChanged += (amount, _) => _changes.Add(amount.ToString());
        Inventory.OrvaneStateUpdated(state);

        Assert.Equal("coin_x7,gem_x2", ItemArray.ToStringItems(Inventory.Items));
        Assert.Empty(_changes);
        Assert.Throws<InvalidOperationException>(() => _player.Start());
    }

    [Theory]
    [InlineData(35, 5, null)] // minutes away, tickets after that, minutes until the next one
    [InlineData(25, 4, 5.0)]
    [InlineData(5, 2, 5.0)]
    [InlineData(-1, 2, 11.0)] // the clock of the client is behind that of the back end
    [InlineData(-25, 2, 15.0)] // the clock was set back
    public void TicketsRegenerateWhileThePlayerIsAway(double away, int tickets, double? wait)
    {
        _player.Start();
        Inventory.AddItem(new ItemAmount(Ticket, 5), ItemSourceType.Admin, "test");
        Inventory.AddItem(new ItemAmount(Ticket, -3), ItemSourceType.RaceCost, "test");

        _player.Reload(TimeSpan.FromMinutes(away));

        Assert.Equal(tickets, Inventory.GetAmount(Ticket));
        Assert.Equal(wait ?? 0, _player.TicketStorages[0].RemainingTime.TotalMinutes);
    }

    [Fact]
    public void TheWaitStartsWithTheFirstTicketSpentAndIsNotRestartedByTheNext()
    {
        _player.Start();
        Inventory.AddItem(new ItemAmount(Ticket, 5), ItemSourceType.Admin, "test");
        _player.Pass(TimeSpan.FromMinutes(60));
        Inventory.AddItem(new ItemAmount(Ticket, -1), ItemSourceType.RaceCost, "test");
        _player.Pass(TimeSpan.FromMinutes(4));
        Inventory.AddItem(new ItemAmount(Ticket, -1), ItemSourceType.RaceCost, "test");

        Assert.Equal(6, _player.TicketStorages[0].RemainingTime.TotalMinutes);
        _player.Pass(TimeSpan.FromMinutes(6));
        Assert.Equal(4, Inventory.GetAmount(Ticket));
        _player.Pass(TimeSpan.FromMinutes(10));
        Assert.Equal(5, Inventory.GetAmount(Ticket));
    }

    [Fact]
    public void ANewPlayerWaitsForTheFirstTicketAndNobodyReceivesTicketsWithoutADuration()
    {
        _player.Start();
        Assert.Equal((0, 10.0), (Inventory.GetAmount(Ticket), _player.TicketStorages[0].RemainingTime.TotalMinutes));

        _player.GameBalance.TicketConfigs[0].TicketRestoreDuration = TimeSpan.Zero;
        _player.Reload(TimeSpan.FromHours(1));
        Assert.Equal(0, Inventory.GetAmount(Ticket));
    }

    /// <summary>An inventory with the rest of the game, and a clock that is advanced by the test.</summary>
    private sealed class Player : IInventoryContext, IGameTimers
    {
        private readonly Dictionary<object, (DateTime Time, Action Action)> _timers = [];

        public DateTime Now { get; private set; } = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        public ItemInventory Inventory { get; set; } = new();
        public List<TicketStorage> TicketStorages { get; private set; } = [];

        public GameBalance GameBalance { get; } = new()
        {
            Items = [Coin, Gem, Ticket],
            TicketConfigs = [new() { Name = "duel", MaxTickets = 5, TicketItem = Ticket, TicketRestoreDuration = TimeSpan.FromMinutes(10) }],
        };

        IInventory IInventoryContext.Inventory => Inventory;
        IGameTimers IInventoryContext.TimeManager => this;

        public void Start(OrvanePlayerState? state = null) => Inventory.Initialize(this, GameBalance, state ?? new() { IsDummy = true });

        public void Reload(TimeSpan away)
        {
            _timers.Clear();
            Now += away;
            Inventory = Serializer.DeserializeFromJson<ItemInventory>(Serializer.SerializeToJson(Inventory))!;
            TicketStorages = Serializer.DeserializeFromJson<List<TicketStorage>>(Serializer.SerializeToJson(TicketStorages))!;
            Start();
        }

        public void Pass(TimeSpan time)
        {
            Now += time;
            foreach (var (parent, timer) in _timers.Where(timer => timer.Value.Time <= Now).ToArray())
            {
                _timers.Remove(parent);
                timer.Action();
            }
        }

        public void AddTimer(object parent, DateTime time, Action action)
        {
            if (time >= Now) _timers[parent] = (time, action);
        }
    }
}
