using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.IAP;
using Vantra;

namespace QVX.IAP;

/// <summary>Reports a paid purchase. The same one always has the same id, so that it is given once.</summary>
public delegate Task<PurchaseCompletedEvent> CommitPurchase(PurchaseProductCommand command, string commandId);

/// <param name="Reason">Of a failure.</param>
public sealed record PurchaseReport(StoreProduct Product, InAppPurchaseBalance Purchase, bool Success, string PurchaseId, bool IsTest, string Reason);

/// <summary>
/// Takes a purchase from the tap to the goods. What the store has been paid for is confirmed only when the back end has judged it;
/// until then it stays pending, and comes again after the next start.
/// </summary>
public sealed class InAppPurchasesProcessor(
    InAppPurchasesTransactionHolder transactionHolder, IStoreController storeController, GameBalance balance, CommitPurchase commit)
{
    private static readonly TimeSpan VerdictLimit = TimeSpan.FromSeconds(10);

    private static Listeners Told => GameLoop.Current.Part<Listeners>();

    /// <summary>How a purchase ended.</summary>
    public static event Action<PurchaseReport>? Tracked
    {
        add => Told.Tracked += value;
        remove => Told.Tracked -= value;
    }

    /// <summary>What was paid could not be judged, and waits.</summary>
    public static event Action<Exception>? Failed
    {
        add => Told.Failed += value;
        remove => Told.Failed -= value;
    }

    private sealed class Listeners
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

    /// <summary>The store has been paid, now or in an earlier run.</summary>
    public async Task ProcessPurchase(StoreProduct product)
    {
        Log.Debug($"IAP: Product {product.Id} purchase completion!");
        var isAwaited = transactionHolder.IsAwaited && transactionHolder.Restore()?.ProductId == product.Id;
        try
        {
            var record = Array.Find(balance.Purchases, purchase => purchase.ProductId == product.Id)
                ?? throw new InvalidOperationException($"Nobody knows the product {product.Id}.");
            if (!product.Receipts.IsValid()) throw new InvalidOperationException($"The receipts of {product.Id} are incomplete.");

            var verdict = await commit(
                new(product.Receipts, product.Id, record.Name, product.IsoCurrencyCode, product.LocalizedPrice, record.Price), GetCommandId(product.Receipts));
            Log.Debug($"IAP: Product {product.Id} transaction success {verdict.Success}! Is test {verdict.IsTest}");
            storeController.ConfirmPendingPurchase(product);
            if (transactionHolder.Restore() == record) transactionHolder.Complete(verdict.Success);
            // Who waits for it reads the player anew himself.
            if (!isAwaited && verdict.Success) await Services.User.ReloadUser();
            Told.Tracked.TryInvoke(new(product, record, verdict.Success, verdict.PurchaseId ?? "", verdict.IsTest, ""));
        }
        catch (Exception e)
        {
            Log.Debug($"IAP: ProcessPurchase error {e.Message}");
            Told.Failed.TryInvoke(e);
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
        if (record.ProductId != product.Id) return; // the one under way goes on
        transactionHolder.Complete(false);
        Told.Tracked.TryInvoke(new(product, record, false, "", false, reason));
    }

    public Task<bool> Restore() => storeController.RestoreTransactions();

    /// <summary>Asks the back end. Its verdict comes as an event.</summary>
    public static async Task<PurchaseCompletedEvent> CommitTransaction(PurchaseProductCommand command, string commandId)
    {
        var user = Services.User;
        using var limit = new CancellationTokenSource();
        var verdict = user.Server.WaitFor<PurchaseCompletedEvent>(commandId, limit.Token); // before the question: the answer may overtake it
        try
        {
            await user.Executor.Execute(
                new AggregateCommandEnvelop(user.Aggregate!.Address, command) { CommandId = commandId, Timestamp = new DateTimeOffset(Services.GetTime()).ToUnixTimeMilliseconds() },
                CancellationToken.None);
            return await verdict.WaitAsync(VerdictLimit, Services.Server.Connection.Time);
        }
        finally
        {
            limit.Cancel();
        }
    }

    private static string GetCommandId(ReceiptSign receipts) =>
        receipts.IosReceipt ?? string.Concat(receipts.AndroidReceipts.Select(receipt => receipt.Token).Order(StringComparer.Ordinal));
}
