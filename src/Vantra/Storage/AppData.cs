using QVX.Files;

namespace Vantra;

/// <summary>
/// The folder and the preferences in which the program stores its data. Until <see cref="Open"/> has chosen the user's own
/// folder, a temporary one is used, so that tests and the screenshot tool never touch a player's files. Several games in one
/// process may each have their own.
/// </summary>
public static class AppData
{
    private static readonly Lock Lock = new();
    private static (DataFolder Folder, Preferences Preferences)? _open;
    private static string? _temporary;

    public static DataFolder Folder => Current.Folder;
    public static Preferences Preferences => Current.Preferences;

    /// <summary>Whether the data is deleted when the program ends.</summary>
    public static bool IsTemporary => Folder.Path == _temporary;

    /// <param name="name">The folder's name among the user's application data.</param>
    public static void Open(string name)
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        try
        {
            if (home == "") throw new IOException("the system has no folder for application data");
            var path = Path.Combine(home, name);
            Use(path);
            Folder.MakeWritable();
            // The folder may exist, but belong to another user or be on a read-only disk.
            using (File.Create(Path.Combine(path, $"{Guid.NewGuid():N}.new"), 1, FileOptions.DeleteOnClose)) { }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The data folder cannot be used, so nothing is kept after this run: {e.Message}");
            UseTemporary();
        }
    }

    /// <summary>Uses a new and empty folder, which is deleted when the program ends.</summary>
    public static void UseTemporary()
    {
        var path = _temporary = Directory.CreateTempSubdirectory("game-data-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            try { Directory.Delete(path, recursive: true); }
            catch (IOException) { } // the system clears its temporary folder in time
        };
        Use(path);
    }

    /// <summary>Uses a folder for the game of this thread alone.</summary>
    public static void UseForThisGame(string path) => GameLoop.Current.Part<OwnData>().Data = OpenAt(path);

    private sealed class OwnData
    {
        public (DataFolder Folder, Preferences Preferences)? Data;
    }

    private static (DataFolder Folder, Preferences Preferences) Current
    {
        get
        {
            if (GameLoop.IsGameThread && GameLoop.Current.Part<OwnData>().Data is { } own) return own;
            lock (Lock)
            {
                if (_open is null) UseTemporary();
                return _open!.Value;
            }
        }
    }

    private static void Use(string path)
    {
        var open = OpenAt(path);
        lock (Lock) _open = open;
    }

    private static (DataFolder Folder, Preferences Preferences) OpenAt(string path)
    {
        var folder = new DataFolder(path);
        return (folder, new Preferences(folder.PathOf("preferences.json")));
    }
}
