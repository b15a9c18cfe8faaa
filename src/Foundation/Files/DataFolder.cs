using System.Buffers;

namespace QVX.Files;

/// <summary>
/// Reads and writes whole files in one folder. Names may come from outside (ids, links), so only plain
/// file names are accepted and no name can reach another folder. Thread-safe.
/// </summary>
public sealed class DataFolder
{
    private static readonly SearchValues<char> Plain =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.@+ ");

    /// <summary>What the runtime returns for a file that another program has deleted meanwhile.</summary>
    private const FileAttributes Missing = (FileAttributes)(-1);

    public DataFolder(string path) => Path = Directory.CreateDirectory(path).FullName;

    public string Path { get; }

    public IEnumerable<string> Names => Directory.EnumerateFiles(Path)
        .Select(file => System.IO.Path.GetFileName(file)!).Where(name => !name.EndsWith(".new", StringComparison.Ordinal));

    /// <summary>Returns a subfolder and creates it if it does not exist.</summary>
    public DataFolder GetSubfolder(string name) => new(PathOf(name));

    public bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>Makes all files and folders writable. Those from a disc or a backup may be read-only, on Linux even folders.</summary>
    public void MakeWritable()
    {
        try
        {
            var folder = new DirectoryInfo(Path);
            foreach (var entry in folder.EnumerateFileSystemInfos("*", SearchOption.AllDirectories).Prepend(folder))
                if (entry.Attributes != Missing && entry.Attributes.HasFlag(FileAttributes.ReadOnly)) entry.Attributes &= ~FileAttributes.ReadOnly;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // the next write to that file reports the error
    }

    /// <summary>Returns null if the file does not exist.</summary>
    public byte[]? Read(string name)
    {
        try { return AtomicFile.Read(PathOf(name)); }
        catch (FileNotFoundException) { return null; }
    }

    /// <summary>Replaces the whole file.</summary>
    public void Write(string name, ReadOnlySpan<byte> content) => AtomicFile.Write(PathOf(name), content);

    /// <summary>Does nothing if the file does not exist.</summary>
    public void Delete(string name) => File.Delete(PathOf(name));

    /// <exception cref="ArgumentException">The name is empty, too long, hidden or contains more than letters, digits, spaces and -_.@+.</exception>
    public string PathOf(string name)
    {
        if (name.Length is 0 or > 200 || name[0] is '.' or ' ' || name[^1] is '.' or ' ' || name.AsSpan().ContainsAnyExcept(Plain))
            throw new ArgumentException($"\"{name}\" is not a valid file name: use letters, digits, spaces and -_.@+.", nameof(name));
        return System.IO.Path.Combine(Path, name);
    }
}
