using System.Diagnostics;

namespace QVX.Files;

/// <summary>Two programs on one folder would overwrite each other's files. The system ends the lock with the program, however that ends.</summary>
public static class DataLock
{
    /// <summary>The system takes a moment to clear up after a program that was killed.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    /// <summary>What killed programs have left half written in the folder is cleared away.</summary>
    /// <returns>Null when another program has the folder.</returns>
    /// <exception cref="UnauthorizedAccessException">The folder is somebody else's.</exception>
    public static IDisposable? TryTake(DataFolder folder)
    {
        for (var begun = Stopwatch.GetTimestamp(); ; Thread.Sleep(50))
        {
            try
            {
                var taken = new FileStream(folder.PathOf("lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                SafeFile.DeleteDrafts(folder.Path);
                return taken;
            }
            catch (IOException) when (Stopwatch.GetElapsedTime(begun) < Patience) { }
            catch (IOException)
            {
                return null;
            }
        }
    }
}
