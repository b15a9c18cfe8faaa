using QVX.Files;

namespace QVX;

/// <summary>Two games on one folder would overwrite each other's files. The system ends the lock with the program, however that ends.</summary>
internal static class DataLock
{
    /// <returns>Null when another game has the folder.</returns>
    public static IDisposable? TryTake(DataFolder folder)
    {
        try
        {
            return new FileStream(folder.PathOf("lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }
}
