using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.IAP;

/// <summary>The one purchase that is under way. Its name outlives the game.</summary>
public sealed class InAppPurchasesTransactionHolder(string playerId, GameBalance balance, Preferences preferences)
{
    private const string TransactionKeySuffix = "-transaction";

    private readonly string _transactionKey = playerId + TransactionKeySuffix;
    private TaskCompletionSource<bool>? _transactionCallback;

    /// <summary>Somebody waits for its end.</summary>
    public bool IsAwaited => _transactionCallback is not null;

    /// <exception cref="InvalidOperationException">Another one is under way.</exception>
    public Task<bool> Init(string id)
    {
        if (IsAwaited) throw new InvalidOperationException("Iap transaction overlapping");
        _transactionCallback = new();
        preferences.Set(_transactionKey, id);
        preferences.Flush();
        Log.Debug($"Successfully created iap transaction for '{id}'!");
        return _transactionCallback.Task;
    }

    /// <summary>The record of the purchase, also of an earlier run; null when there is none.</summary>
    public InAppPurchaseBalance? Restore() => preferences.GetText(_transactionKey) is { Length: > 0 } name ? balance.GetPurchase(name) : null;

    public void Complete(bool success)
    {
        preferences.Delete(_transactionKey);
        preferences.Flush();
        Release(success);
    }

    /// <summary>Nobody knows yet how it ends: who waits may go on, and try again.</summary>
    public void GiveUpWaiting() => Release(false);

    private void Release(bool success)
    {
        var callback = _transactionCallback;
        _transactionCallback = null;
        callback?.SetResult(success);
    }
}
