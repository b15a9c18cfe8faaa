namespace Vantra;

/// <summary>The files that are shipped with the game, found by their path without extension.</summary>
internal static class ContentFolder
{
    public static string Root { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    private static readonly Lazy<Dictionary<string, string>> Files = new(List);

    public static string? Find(string address) => Files.Value.GetValueOrDefault(address);

    /// <summary>Returns the sorted names of the files in a folder, without those in its subfolders.</summary>
    public static string[] NamesIn(string folder) =>
        [.. Files.Value.Keys.Where(address => Path.GetDirectoryName(address) == folder).Select(address => Path.GetFileName(address)).Order(StringComparer.Ordinal)];

    private static Dictionary<string, string> List()
    {
        var files = new Dictionary<string, string>(StringComparer.Ordinal);
        if (!Directory.Exists(Root)) return files;
        foreach (var file in Directory.EnumerateFiles(Root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var address = Path.ChangeExtension(Path.GetRelativePath(Root, file), null).Replace('\\', '/');
            if (!files.TryAdd(address, file)) Log.Error($"{file} is ignored: {files[address]} has the same address.");
        }
        return files;
    }
}
