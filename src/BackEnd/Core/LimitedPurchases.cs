namespace QVX.BackEnd;

/// <summary>Purchases of offers that can be bought a limited number of times. The client counts them; here it is known whether it did.</summary>
internal sealed class LimitedPurchases(PlayerRequest request)
{
    private List<string> Counted => request.Game.PlayerState.ShopState.LimitedPurchases;

    public int GetCount(string key) => Math.Max(request.Record.Purchases.GetValueOrDefault(key), Counted.Count(counted => counted == key));

    /// <summary>There was a purchase that the player's game does not show yet.</summary>
    public bool IsMissing(string? key) => key is not null && request.Record.Purchases.GetValueOrDefault(key) > Counted.Count(counted => counted == key);

    /// <summary>The client was cut off between a purchase and its count.</summary>
    public void CountMissing()
    {
        var isChanged = false;
        foreach (var key in request.Record.Purchases.Keys)
            for (; IsMissing(key); isChanged = true)
                Counted.Add(key);
        if (isChanged) request.TellToReload();
    }

    public void Add(string key)
    {
        request.Record.Purchases[key] = GetCount(key) + 1;
        request.Save();
    }
}
