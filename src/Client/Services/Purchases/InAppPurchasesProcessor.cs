using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;
using Vantra;

namespace QVX.IAP;

/// <summary>Reports a paid purchase to the back end. The id is the same on every retry, so that the items are granted only once.</summary>
public delegate Task<PurchaseCompletedEvent> CommitPurchase(PurchaseProductCommand command, string commandId);

/// <param name="Reason">Why the purchase failed.</param>
public sealed record PurchaseReport(StoreProduct Product, InAppPurchaseBalance Purchase, bool Success, string PurchaseId, bool IsTest, string Reason);

/// <summary>
/// Handles a purchase from the tap to the granted items. It is confirmed to the store only after the back end's decision; until
/// then it stays pending, and the store delivers it again at the next start.
/// </summary>
public sealed class InAppPurchasesProcessor(
    InAppPurchasesTransactionHolder transactionHolder, IStoreController storeController, GameBalance balance, CommitPurchase commit)
{
    private static readonly TimeSpan ValidationTimeout = TimeSpan.FromSeconds(10);

    private static EventHandlers Events => GameLoop.Current.Part<EventHandlers>();

    /// <summary>Raised when a purchase has ended.</summary>
    public static event Action<PurchaseReport>? Tracked
    {
        add => Events.Tracked += value;
        remove => Events.Tracked -= value;
    }

    /// <summary>Raised when a paid purchase could not be validated and stays pending.</summary>
    public static event Action<Exception>? Failed
    {
        add => Events.Failed += value;
        remove => Events.Failed -= value;
    }

    private sealed class EventHandlers
    {
        public Action<PurchaseReport>? Tracked;
        public Action<Exception>? Failed;
    }

    public Task<bool> Purchase(InAppPurchaseItem purchase)
    {
        var (name, id) = (purchase.Model.Name, purchase.Model.ProductId);
        Log.Debug($"IAP: {name} product {id} purchase!");
        if (storeController.Products.FirstOrDefault(product => product.Id == id) is not { IsAvailable: true } product)
        {
            Log.Debug($"IAP: Product {id} is unavailable!");
            return Task.FromResult(false);
        }
        var outcome = transactionHolder.Init(name);
        storeController.InitiatePurchase(product);
        return outcome;
    }

    /// <summary>Handles a paid purchase, from this run or an earlier one.</summary>
    public async Task ProcessPurchase(StoreProduct product)
    {
        Log.Debug($"IAP: Product {product.Id} purchase completion!");
        var isAwaited = transactionHolder.IsAwaited && transactionHolder.Restore()?.ProductId == product.Id;
        try
        {
            var record = Array.Find(balance.Purchases, purchase => purchase.ProductId == product.Id)
                ?? throw new InvalidOperationException($"The balance has no purchase for the product {product.Id}.");
            if (!product.Receipts.IsValid()) throw new InvalidOperationException($"The receipts of {product.Id} are incomplete.");

            var result = await commit(
                new(product.Receipts, product.Id, record.Name, product.IsoCurrencyCode, product.LocalizedPrice, record.Price), GetCommandId(product.Receipts));
            Log.Debug($"IAP: Product {product.Id} transaction success {result.Success}! Is test {result.IsTest}");
            storeController.ConfirmPendingPurchase(product);
            if (transactionHolder.Restore() == record) transactionHolder.Complete(result.Success);
            // A caller that awaits the purchase reloads the player itself.
            if (!isAwaited && result.Success) await Services.User.ReloadUser();
            Events.Tracked.TryInvoke(new(product, record, result.Success, result.PurchaseId ?? "", result.IsTest, ""));
        }
        catch (Exception e)
        {
            Log.Debug($"IAP: ProcessPurchase error {e.Message}");
            Events.Failed.TryInvoke(e);
            if (isAwaited) transactionHolder.GiveUpWaiting();
        }
    }

    public void HandlePurchaseFail(StoreProduct product, string reason)
    {
        Log.Debug($"IAP: Product {product.Id} purchase initiation is failed: {reason}!");
        if (transactionHolder.Restore() is not { } record)
        {
            Log.Debug($"IAP: Product {product.Id} Unknown transaction failed: {reason}!");
            throw new InvalidOperationException("Unknown transaction!");
        }
        if (record.ProductId != product.Id) return; // the pending purchase is for another product
        transactionHolder.Complete(false);
        Events.Tracked.TryInvoke(new(product, record, false, "", false, reason));
    }

    public Task<bool> Restore() => storeController.RestoreTransactions();

    /// <summary>Sends a purchase to the back end, whose decision arrives as an event.</summary>
    public static async Task<PurchaseCompletedEvent> CommitTransaction(PurchaseProductCommand command, string commandId)
    {
        var user = Services.User;
        using var cancellation = new CancellationTokenSource();
        var result = user.Server.WaitFor<PurchaseCompletedEvent>(commandId, cancellation.Token); // before the request: the event may overtake the answer
        try
        {
            await user.Executor.Execute(
                new AggregateCommandEnvelop(user.Aggregate!.Address, command) { CommandId = commandId, Timestamp = new DateTimeOffset(Services.GetTime()).ToUnixTimeMilliseconds() },
                CancellationToken.None);
            return await result.WaitAsync(ValidationTimeout, Services.Server.Connection.Time);
        }
        finally
        {
            cancellation.Cancel();
        }
    }

    private static string GetCommandId(ReceiptSign receipts) =>
        receipts.IosReceipt ?? string.Concat(receipts.AndroidReceipts.Select(receipt => receipt.Token).Order(StringComparer.Ordinal));
}
