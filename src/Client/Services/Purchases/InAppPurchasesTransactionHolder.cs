using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.IAP;

/// <summary>The purchase in progress, of which there is at most one. Its name is stored in the preferences.</summary>
public sealed class InAppPurchasesTransactionHolder(string playerId, GameBalance balance, Preferences preferences)
{
    private const string TransactionKeySuffix = "-transaction";

    private readonly string _transactionKey = playerId + TransactionKeySuffix;
    private TaskCompletionSource<bool>? _transactionCallback;

    /// <summary>Whether a caller is waiting for the purchase to end.</summary>
    public bool IsAwaited => _transactionCallback is not null;

    /// <exception cref="InvalidOperationException">Another purchase is in progress.</exception>
    public Task<bool> Init(string id)
    {
        if (IsAwaited) throw new InvalidOperationException("Iap transaction overlapping");
        _transactionCallback = new();
        preferences.Set(_transactionKey, id);
        preferences.Flush();
        Log.Debug($"Successfully created iap transaction for '{id}'!");
        return _transactionCallback.Task;
    }

    /// <summary>Returns the record of the purchase, also from an earlier run; null when there is none.</summary>
    public InAppPurchaseBalance? Restore() => preferences.GetText(_transactionKey) is { Length: > 0 } name ? balance.GetPurchase(name) : null;

    public void Complete(bool success)
    {
        preferences.Delete(_transactionKey);
        preferences.Flush();
        Release(success);
    }

    /// <summary>Releases the waiting caller, who may retry, while the outcome is still unknown.</summary>
    public void GiveUpWaiting() => Release(false);

    private void Release(bool success)
    {
        var callback = _transactionCallback;
        _transactionCallback = null;
        callback?.SetResult(success);
    }
}
