/*
 * Plays the store on a device, with one Store for each player id in a static dictionary, so that
 * pending payments outlive a session's purchase lifecycle. Pay opens that lifecycle over the
 * player's store and buys gems; InitiatePurchase cancels, or keeps the payment and lets Confirm
 * report it until ConfirmPendingPurchase removes it. FindUnanswered throws the lifecycle away and
 * opens another, to which Initialize reports what is still pending. Open and Initialize must come
 * before InitiatePurchase, which needs the random source and the listener that they set.
 */
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;
using Vantra;

namespace QVX.Simulation;

/// <summary>The device's store for purchases with real money. It keeps a payment until the game confirms it, also after a restart.</summary>
internal sealed class Store : IStore, IStoreController
{
    private const string Gems = "gems";

    public static readonly ActionType[] Actions = [new("pays with real money", 1, Pay)];

    private static readonly Dictionary<string, Store> Stores = [];
    private static readonly GameBalance Balance = new() { Purchases = [new() { Name = Gems, GoogleProductId = "store.gems" }] };

    private readonly List<StoreProduct> _pending = [];
    private IStoreListener _listener = null!;
    private Random _random = null!;
    private int _purchaseCount;

    public IReadOnlyList<StoreProduct> Products { get; } = [new("store.gems", true, true, .99m, "EUR", new())];

    /// <summary>Returns payments that the game has not confirmed, even after a restart.</summary>
    public static IEnumerable<string> FindUnanswered(SimulationRun run)
    {
        // A player who never paid has no store; the comparison with null is then false, and they
        // are left out.
        foreach (var player in run.World.Players.Where(static player => Stores.GetValueOrDefault(player.Id)?._pending.Count > 0))
        {
            player.GetSessionState<Session>().Purchases = null;
            player.Do(() => Open(player, new(run.Seed)));
            if (!run.World.RunUntil(() => Stores[player.Id]._pending.Count == 0, 20)) yield return $"{player} has paid, and the purchase is never confirmed";
        }
    }

    public void Initialize(IReadOnlyDictionary<string, IAPType> catalogue, IStoreListener listener)
    {
        (_listener = listener).OnInitialized(this);
        // Loops over a copy, because the listener may confirm at once, and removing from the list
        // during its own enumeration would throw.
        foreach (var product in _pending.ToArray()) listener.ProcessPurchase(product);
    }

    public void InitiatePurchase(StoreProduct product)
    {
        if (_random.Next(5) == 0)
        {
            _listener.OnPurchaseFailed(product, "cancelled");
            return;
        }
        var receipts = new ReceiptSign();
        receipts.AddAndroidReceipt("game", product.Id, $"paid {++_purchaseCount}", "");
        // Kept before it is reported: without a delay, the confirmation can come while Confirm is
        // still being called.
        _pending.Add(product with { Receipts = receipts });
        Confirm(_pending[^1], _listener).Forget();
    }

    /// <summary>
    /// Confirming a payment that is already gone changes nothing, which matters when it was
    /// reported twice.
    /// </summary>
    public void ConfirmPendingPurchase(StoreProduct product) => _pending.Remove(product);

    public Task<bool> RestoreTransactions() => Task.FromResult(false);

    private static async Task<bool?> Pay(PlayerAction action)
    {
        var purchases = Open(action.Player, action.Random);
        return await purchases.Purchase(Gems); // this back end is connected to no store, and grants nothing
    }

    private static InAppPurchasesLifecycle Open(Player player, Random random)
    {
        if (!Stores.TryGetValue(player.Id, out var store)) Stores[player.Id] = store = new();
        store._random = random;
        var session = player.GetSessionState<Session>();
        return session.Purchases ??= new(player.Id, Balance, 10, store, AppData.Preferences);
    }

    /// <summary>Reports a payment at once or late, and sometimes twice.</summary>
    private async Task Confirm(StoreProduct product, IStoreListener listener)
    {
        // Waits 0, 4 or 8 seconds, and reports once or twice. A draw of 2 and then 1 means two
        // reports after 8 seconds.
        var (delay, times) = (_random.Next(3) * 4, 1 + _random.Next(2));
        if (delay > 0) await Task.Delay(TimeSpan.FromSeconds(delay), Services.Server.Connection.Time);
        for (var i = 0; i < times; i++) listener.ProcessPurchase(product);
    }

    private sealed class Session
    {
        public InAppPurchasesLifecycle? Purchases { get; set; }
    }
}
