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

    /// <summary>Renames a file over another. Windows refuses while somebody reads one of them, as virus scanners do for a moment.</summary>
    public static void Replace(string newer, string path)
    {
        for (var tries = OperatingSystem.IsWindows() ? 50 : 1; ; tries--)
        {
            try
            {
                File.Move(newer, path, overwrite: true);
                return;
            }
            catch (Exception e) when (tries > 1 && e is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
        }
    }
}
