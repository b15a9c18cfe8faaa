using System.Diagnostics;

namespace QVX.Files;

/// <summary>
/// Locks a data folder, because two processes would overwrite each other's files. The operating
/// system releases the lock when the process ends, even after a crash.
/// </summary>
public static class DataLock
{
    /// <summary>How long to wait for the lock: the operating system takes a moment to clean up after a killed process.</summary>
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(1);

    /// <summary>Takes the lock and deletes temporary files that killed processes have left in the folder.</summary>
    /// <returns>Null if another process holds the lock.</returns>
    /// <exception cref="UnauthorizedAccessException">The folder belongs to another user.</exception>
    public static IDisposable? TryAcquire(DataFolder folder)
    {
        for (var begun = Stopwatch.GetTimestamp(); ; Thread.Sleep(50))
        {
            try
            {
                var lockFile = new FileStream(folder.PathOf("lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                AtomicFile.DeleteTempFiles(folder.Path);
                return lockFile;
            }
            catch (IOException) when (Stopwatch.GetElapsedTime(begun) < Timeout) { }
            catch (IOException)
            {
                return null;
            }
        }
    }
}
