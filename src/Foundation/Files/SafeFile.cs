namespace QVX.Files;

/// <summary>Replaces whole files so that a crash or a full disk leaves the old or the new content, never half of one.</summary>
public static class SafeFile
{
    private const string Draft = ".new";

    /// <summary>
    /// Writes beside the old file, flushes to the disk, then renames over it. Only the user may read the result:
    /// sign-in ids lie among these files.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        var draft = $"{path}.{Guid.NewGuid():N}{Draft}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(draft, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(draft, path);
        }
        catch
        {
            File.Delete(draft);
            throw;
        }
    }

    /// <summary>Those that a killed program has left, also in the folders below. Nobody else may be writing there.</summary>
    public static void DeleteDrafts(string folder)
    {
        try
        {
            foreach (var draft in Directory.EnumerateFiles(folder, "*" + Draft, SearchOption.AllDirectories)) File.Delete(draft);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // they are in nobody's way
    }

    public static byte[] Read(string path) => Patiently(() => File.ReadAllBytes(path));

    /// <summary>Renames a file over another.</summary>
    public static void Replace(string newer, string path) => Patiently(() =>
    {
        File.Move(newer, path, overwrite: true);
        return true;
    });

    /// <summary>Windows refuses while somebody else has the file, as virus scanners do for a moment.</summary>
    private static T Patiently<T>(Func<T> work)
    {
        for (var tries = OperatingSystem.IsWindows() ? 50 : 1; ; tries--)
        {
            try
            {
                return work();
            }
            catch (Exception e) when (tries > 1 && e is (IOException and not FileNotFoundException) or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
        }
    }
}
