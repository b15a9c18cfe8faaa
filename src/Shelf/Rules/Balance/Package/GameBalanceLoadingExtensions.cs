using Balance;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>Downloads balance files, for hosts that build their own database.</summary>
public static class GameBalanceLoadingExtensions
{
    private static readonly HttpClient Client = new();

    /// <summary>Downloads all files in parallel. Fails if any of them fails, including error status codes.</summary>
    public static async Task<Dictionary<string, byte[]>> LoadBalances(this IReadOnlyCollection<string> balanceUrls)
    {
        var bodies = await Task.WhenAll(balanceUrls.Select(url => Client.GetByteArrayAsync(url)));
        return balanceUrls.Zip(bodies).ToDictionary(pair => pair.First, pair => pair.Second);
    }

    public static BalanceSource AsBalanceSource(this KeyValuePair<string, byte[]> entry) =>
        new(entry.Key, new MemoryStream([.. entry.Value]));
}
