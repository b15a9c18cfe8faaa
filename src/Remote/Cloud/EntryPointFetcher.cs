using System.Collections.Concurrent;
using System.Globalization;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Asks an environment for its entry point, once.</summary>
public static class EntryPointFetcher
{
    private static readonly ConcurrentDictionary<string, EntryPoint> EntryPoints = [];

    /// <param name="fetch">Downloads the document; null for a plain HTTP request.</param>
    public static async Task<EntryPoint> FetchEntryPoint(string domain, string environment, Version version, Func<Uri, Task<string>>? fetch = null)
    {
        var address = $"https://{environment}.{domain}/{version.Major}.{version.Minor}.{Math.Max(version.Build, 0)}";
        if (EntryPoints.TryGetValue(address, out var known)) return known;

        // A number that changes, so that no cache on the way answers.
        var uri = new Uri(address + "?rnd=" + DateTime.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        var response = "";
        try
        {
            response = await (fetch ?? FetchString)(uri);
            var entryPoint = JsonConvert.DeserializeObject<EntryPoint>(response) ?? throw new InvalidDataException("The document is empty.");
            entryPoint.Version = version;
            return EntryPoints[address] = entryPoint;
        }
        catch (Exception e)
        {
            // Only its length, because the document contains the key to the back end.
            throw new RemoteException($"Error reading EntryPoint url: {uri}\nResponse: {response.Length} characters\n{e}", e);
        }
    }

    private static async Task<string> FetchString(Uri uri)
    {
        using var http = new HttpClient { Timeout = IBackEndLink.DefaultTimeLimit };
        using var response = await http.GetAsync(uri);
        return await response.Content.ReadAsStringAsync();
    }
}
