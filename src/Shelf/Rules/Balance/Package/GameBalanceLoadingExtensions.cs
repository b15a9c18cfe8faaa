using Balance;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>Fetches balance files for hosts that build a database themselves.</summary>
public static class GameBalanceLoadingExtensions
{
    private static readonly HttpClient Client = new();

    /// <summary>Fetches all at once. Any that fails, an answer with an error status included, fails the whole.</summary>
    public static async Task<Dictionary<string, byte[]>> LoadBalances(this IReadOnlyCollection<string> balanceUrls)
    {
        var bodies = await Task.WhenAll(balanceUrls.Select(url => Client.GetByteArrayAsync(url)));
        return balanceUrls.Zip(bodies).ToDictionary(pair => pair.First, pair => pair.Second);
    }

    public static BalanceSource AsBalanceSource(this KeyValuePair<string, byte[]> entry) =>
        new(entry.Key, new MemoryStream([.. entry.Value]));
}
