namespace QVX.BackEnd;

/// <summary>Counts purchases of offers with a purchase limit. The client counts them, too; this class finds those that it has missed.</summary>
internal sealed class LimitedPurchases(PlayerRequest request)
{
    private List<string> Counted => request.Game.PlayerState.ShopState.LimitedPurchases;

    public int GetCount(string key) => Math.Max(request.Record.Purchases.GetValueOrDefault(key), Counted.Count(counted => counted == key));

    /// <summary>Whether there was a purchase that the player's state does not count yet.</summary>
    public bool IsMissing(string? key) => key is not null && request.Record.Purchases.GetValueOrDefault(key) > Counted.Count(counted => counted == key);

    /// <summary>Counts the purchases that the client did not, because it was interrupted after them.</summary>
    public void CountMissing()
    {
        var isChanged = false;
        foreach (var key in request.Record.Purchases.Keys)
            for (; IsMissing(key); isChanged = true)
                Counted.Add(key);
        if (isChanged) request.ReloadClient();
    }

    public void Add(string key)
    {
        request.Record.Purchases[key] = GetCount(key) + 1;
        request.Save();
    }
}
