/*
 * Downloads a package and its patches one after the other, builds a BalanceDatabase from them and
 * caches the files that it lists as loaded. Load asks GetStream for each URL, which uses cached
 * bytes or leaves the download to FetchStream. The order of the URLs must be kept, because the
 * first source is loaded as the package and the others as its patches.
 */
using Balance;

namespace QVX.Cloud.Shared.Remote;

public interface IBalanceProvider
{
    /// <param name="urls">The package, then its patches.</param>
    Task<BalanceDatabase> Load(string[] urls);
}

/// <summary>Downloads the configuration. Files that could be loaded are cached while the program runs.</summary>
public sealed class RemoteBalanceProvider(BalanceCache? cache = null, HttpClient? client = null) : IBalanceProvider
{
    private const int FetchStreamRetries = 5;

    private static readonly HttpClient SharedClient = new();

    /// <summary>
    /// A new BalanceCache still finds earlier downloads, because its dictionary is static.
    /// </summary>
    private readonly BalanceCache _cache = cache ?? new BalanceCache();
    private readonly HttpClient _client = client ?? SharedClient;

    public async Task<BalanceDatabase> Load(string[] urls)
    {
        try
        {
            var files = new List<(Uri Uri, MemoryStream Stream)>();
            foreach (var url in urls)
            {
                // A bad URL is skipped only once the list has a file; otherwise the first patch
                // would take the place of the package.
                if (Uri.TryCreate(url, UriKind.Absolute, out var uri) && !uri.IsFile) files.Add((uri, await GetStream(uri)));
                else if (files.Count == 0) throw new UriFormatException($"'{url}' is not an absolute URL");
                else Log.Error($"Error for url {url}: it is not an absolute URL");
            }

            // If a patch fails, the package is loaded again alone and Definitions holds just its
            // URL, so no patch is cached.
            var database = await Task.Run(() => BalanceDatabase.LoadFromSources(
                [.. files.Select(file => new BalanceSource(file.Uri.ToString(), file.Stream))]));

            // Cached only after a database could be built, so that a damaged download is not kept for the whole run.
            foreach (var (uri, stream) in files.Where(file => database.Definitions.Contains(file.Uri.ToString()))) _cache.TryCache(uri, stream);
            return database;
        }
        catch (Exception)
        {
            Log.Error("Unable to load balance db urls: " + (urls is null ? "null" : string.Join(',', urls)));
            throw;
        }
    }

    private Task<MemoryStream> GetStream(Uri uri)
    {
        var cached = _cache.GetStream(uri);
        Log.Debug($"{(cached is null ? "Loading balance stream from uri" : "Loaded cached balance stream")}: {uri}");
        return cached is null ? FetchStream(uri) : Task.FromResult(cached);
    }

    private async Task<MemoryStream> FetchStream(Uri uri)
    {
        // Ends only by returning a stream or by an exception: the fifth failure is wrapped and
        // thrown, and types not caught below leave at once.
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                // The whole body is downloaded within the attempt, because most connections break there.
                return new(await _client.GetByteArrayAsync(uri), writable: false);
            }
            catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException)
            {
                Log.Error($"Failed to load balance stream '{uri}': {e}");
                if (attempt == FetchStreamRetries)
                    throw new HttpRequestException($"Failed to load balance stream '{uri}' within {FetchStreamRetries} tries", e);
            }
        }
    }
}
