namespace QVX.Files;

/// <summary>Replaces whole files atomically: after a crash or on a full disk, a file has either its old or its new content.</summary>
public static class AtomicFile
{
    private const string TempExtension = ".new";

    /// <summary>
    /// Writes a temporary file, flushes it to disk and renames it over the old one. Only the user
    /// may read the result, because some of these files contain sign-in ids.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        var tempPath = $"{path}.{Guid.NewGuid():N}{TempExtension}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(tempPath, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(tempPath, path);
        }
        catch
        {
            File.Delete(tempPath);
            throw;
        }
    }

    /// <summary>Deletes the temporary files that a killed process has left, also in subfolders. No other process may be writing there.</summary>
    public static void DeleteTempFiles(string folder)
    {
        try
        {
            foreach (var tempPath in Directory.EnumerateFiles(folder, "*" + TempExtension, SearchOption.AllDirectories)) File.Delete(tempPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // leftover files do no harm
    }

    public static byte[] Read(string path) => Retry(() => File.ReadAllBytes(path));

    /// <summary>Renames a file over another.</summary>
    public static void Replace(string newer, string path) => Retry(() =>
    {
        File.Move(newer, path, overwrite: true);
        return true;
    });

    /// <summary>Retries on Windows, where access fails while another process, such as a virus scanner, has the file open.</summary>
    private static T Retry<T>(Func<T> work)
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
