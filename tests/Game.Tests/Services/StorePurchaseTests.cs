using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Game.Commands;
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;
using Vantra;

namespace QVX.Tests;

/// <summary>Purchases in a store that keeps payments until they are confirmed, with games that crash between any two steps.</summary>
public sealed class StorePurchaseTests : IDisposable
{
    public enum Stop { Nowhere, BeforePayment, BeforeCommit, BeforeVerdict, BeforeConfirmation }

    private readonly GameLoop _loop = new();
    private readonly Preferences _preferences = new(Path.Combine(Path.GetTempPath(), Path.GetRandomFileName()));
    private readonly GameBalance _balance = new() { Purchases = [new() { Name = "gems", GoogleProductId = "store.gems" }, new() { Name = "car", GoogleProductId = "store.car" }] };
    private readonly FakeStore _store = new();

    /// <summary>Contains the ids of purchases, so that each is granted once.</summary>
    private readonly HashSet<string> _given = [];

    private string? _refusal;

    public void Dispose() => _loop.Dispose();

    private InAppPurchasesLifecycle Start(Stop stop = Stop.Nowhere)
    {
        _store.Stop = stop;
        return new("player", _balance, 10, _store, _preferences, Commit);
    }

    private Task<PurchaseCompletedEvent> Commit(PurchaseProductCommand command, string commandId)
    {
        if (_refusal is not null) return Task.FromException<PurchaseCompletedEvent>(new TimeoutException(_refusal));
        if (_store.Stop == Stop.BeforeCommit) return new TaskCompletionSource<PurchaseCompletedEvent>().Task;
        _given.Add($"{command.PurchaseId} {commandId}");
        return _store.Stop == Stop.BeforeVerdict
            ? new TaskCompletionSource<PurchaseCompletedEvent>().Task
            : Task.FromResult(new PurchaseCompletedEvent(true, false, command.PurchaseId, command));
    }

    [Theory]
    [InlineData(Stop.Nowhere), InlineData(Stop.BeforePayment), InlineData(Stop.BeforeCommit), InlineData(Stop.BeforeVerdict), InlineData(Stop.BeforeConfirmation)]
    public void APaymentIsGrantedOnceWhereverTheGameCrashes(Stop stop)
    {
        var purchase = Start(stop).Purchase("gems");
        Assert.Equal(stop is Stop.Nowhere or Stop.BeforeConfirmation, purchase.IsCompleted);

        Start();
        Assert.Equal(_store.Paid, _given.Count);
        Assert.Equal(stop == Stop.BeforePayment ? 0 : 1, _store.Paid);
        Assert.Empty(_store.Pending);
    }

    [Fact]
    public void WithoutAResponseThePlayerContinuesAndThePurchaseStaysPending()
    {
        var lifecycle = Start();
        _refusal = "no answer";
        Assert.False(lifecycle.Purchase("gems").Result);
        Assert.Single(_store.Pending);

        _refusal = null;
        Assert.True(lifecycle.Purchase("car").Result);
        Start();
        Assert.Equal(["car token 2", "gems token 1"], _given.Order());
        Assert.Empty(_store.Pending);
    }

    [Fact]
    public void TheEndOfAnotherPurchaseIsNotTakenForThatOfTheCurrentOne()
    {
        var lifecycle = Start(Stop.BeforePayment);
        var purchase = lifecycle.Purchase("gems");
        Assert.IsType<InvalidOperationException>(Record.Exception(() => { _ = lifecycle.Purchase("car"); }));
        _store.Listener.OnPurchaseFailed(_store.Products[1], "cancelled");
        Assert.False(purchase.IsCompleted);
        _store.Listener.OnPurchaseFailed(_store.Products[0], "cancelled");
        Assert.False(purchase.Result);
        Assert.Throws<InvalidOperationException>(() => _store.Listener.OnPurchaseFailed(_store.Products[0], "again"));
    }

    private sealed class FakeStore : IStore, IStoreController
    {
        public Stop Stop { get; set; }
        public int Paid { get; private set; }
        public List<StoreProduct> Pending { get; } = [];
        public IStoreListener Listener { get; private set; } = null!;
        public IReadOnlyList<StoreProduct> Products { get; } = [Product("store.gems"), Product("store.car")];

        public void Initialize(IReadOnlyDictionary<string, IAPType> catalogue, IStoreListener listener)
        {
            (Listener = listener).OnInitialized(this);
            foreach (var product in Pending.ToArray()) listener.ProcessPurchase(product);
        }

        public void InitiatePurchase(StoreProduct product)
        {
            if (Stop == Stop.BeforePayment) return;
            var receipts = new ReceiptSign();
            receipts.AddAndroidReceipt("game", product.Id, $"token {++Paid}", "");
            Pending.Add(product with { Receipts = receipts });
            Listener.ProcessPurchase(Pending[^1]);
        }

        public void ConfirmPendingPurchase(StoreProduct product)
        {
            if (Stop != Stop.BeforeConfirmation) Pending.Remove(product);
        }

        public Task<bool> RestoreTransactions() => Task.FromResult(false);

        private static StoreProduct Product(string id) => new(id, true, true, .99m, "EUR", new());
    }
}
