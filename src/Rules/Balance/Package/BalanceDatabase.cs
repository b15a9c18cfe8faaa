using System.Collections;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.SerializationData.Balance;

namespace Balance;

/// <summary>One file of configuration: a package, or a patch of it.</summary>
/// <param name="Url">Where the bytes came from; empty for the package inside the game.</param>
/// <param name="Stream">Must be at its start. The caller closes it.</param>
public sealed record BalanceSource(string Url, Stream Stream);

/// <summary>All configuration records of the running game, by name. Once filled, it is only read and therefore thread-safe.</summary>
public sealed class BalanceDatabase : IBalanceDatabase, IEnumerable<IBalance>
{
    private readonly Dictionary<string, IBalance> _records = [];

    /// <summary>The sources that were loaded: the package, then its patches.</summary>
    public string[] Definitions { get; private set; } = [];

    /// <summary>Loads a package and its patches, or the package alone if a patch fails.</summary>
    public static BalanceDatabase LoadFromSources(params BalanceSource[] sources)
    {
        var database = new BalanceDatabase();
        try
        {
            database.LoadFromSources(sources[..Math.Min(1, sources.Length)], sources.Skip(1));
        }
        catch (Exception) when (sources.Length > 1)
        {
            sources[0].Stream.Position = 0;
            database.LoadFromSources(sources[..1], []);
        }
        return database;
    }

    public void LoadFromSources(IEnumerable<BalanceSource> sources, IEnumerable<BalanceSource?> patchSources) =>
        Definitions = [.. LoadBalance(sources), .. LoadBalancePatch(patchSources)];

    /// <summary>Adds a record and replaces any existing one with the same name.</summary>
    public void Add(IBalance record) => _records[record.Name] = record;

    public T Get<T>() where T : IBalance => Get<T>(typeof(T).Name);

    public T Get<T>(string name) where T : IBalance => _records.TryGetValue(name, out var record)
        ? (T)record
        : throw new KeyNotFoundException("Failed to find balance: " + name);

    public T[] GetAll<T>() where T : IBalance =>
        [.. _records.Values.OfType<T>().OrderBy(record => record.Name, StringComparer.Ordinal)];

    public IEnumerator<IBalance> GetEnumerator() => _records.Values.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private IEnumerable<string> LoadBalance(IEnumerable<BalanceSource> sources)
    {
        foreach (var source in sources)
        {
            foreach (var entry in ReadPackage(source))
            {
                if (entry?.Data is null) Log.Debug("Empty data in balance!");
                else Add(entry.Data);
            }
            yield return source.Url;
        }
    }

    private static BalanceSerializeData?[] ReadPackage(BalanceSource source)
    {
        try
        {
            return Serializer.DeserializeFromBson<BalancePackageData>(source.Stream.Decompress())?.Data
                ?? throw new BalanceContentException($"The balance package '{source.Url}' has no records");
        }
        catch (Exception e) when (e is not BalanceContentException)
        {
            throw new BalanceContentException($"The balance package '{source.Url}' is damaged: {e.Message}", e);
        }
    }

    private IEnumerable<string> LoadBalancePatch(IEnumerable<BalanceSource?> sources)
    {
        foreach (var source in sources)
        {
            if (source is null) continue;
            ApplyPatch(source);
            yield return source.Url;
        }
    }

    private void ApplyPatch(BalanceSource source)
    {
        string tag = "", item = "";
        try
        {
            var patch = Serializer.DeserializeFromBson<Dictionary<string, object?>>(source.Stream)!;
            tag = (string)patch["Tag"]!;
            foreach (var (name, values) in (Dictionary<string, object?>)patch["Replacement"]!)
            {
                var record = Get<IBalance>(name);
                if (record is IBalancePatchable patchable)
                {
                    item = name;
                    patchable.Replace((Dictionary<string, object?>)values!, this);
                }
                else
                {
                    Log.Error($"Patch {tag} skips {name}: {record.GetType().Name} cannot be patched");
                }
            }
        }
        catch (Exception e)
        {
            Log.Error($"Can't apply patch with tag: {tag} item: {item} with error {e}");
            throw;
        }
    }
}
