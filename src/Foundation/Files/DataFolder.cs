using System.Buffers;

namespace QVX.Files;

/// <summary>
/// A folder of whole files. Names may come from outside (ids, links), so each must be a plain file name and can
/// reach no other folder. Any thread may use it.
/// </summary>
public sealed class DataFolder
{
    private static readonly SearchValues<char> Plain =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.@+ ");

    public DataFolder(string path) => Path = Directory.CreateDirectory(path).FullName;

    public string Path { get; }

    public IEnumerable<string> Names => Directory.EnumerateFiles(Path)
        .Select(file => System.IO.Path.GetFileName(file)!).Where(name => !name.EndsWith(".new", StringComparison.Ordinal));

    /// <summary>A folder inside this one, made when it is missing.</summary>
    public DataFolder Inside(string name) => new(PathOf(name));

    public bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>What comes from a disc or out of a backup may only be read, under Linux also the folders.</summary>
    public void MakeWritable()
    {
        try
        {
            var folder = new DirectoryInfo(Path);
            foreach (var entry in folder.EnumerateFileSystemInfos("*", SearchOption.AllDirectories).Prepend(folder))
                if (entry.Attributes.HasFlag(FileAttributes.ReadOnly)) entry.Attributes &= ~FileAttributes.ReadOnly;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // whoever needs that file finds out
    }

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string name)
    {
        try { return SafeFile.Read(PathOf(name)); }
        catch (FileNotFoundException) { return null; }
    }

    /// <summary>Replaces the file as a whole.</summary>
    public void Write(string name, ReadOnlySpan<byte> content) => SafeFile.Write(PathOf(name), content);

    /// <summary>Harmless when there is no such file.</summary>
    public void Delete(string name) => File.Delete(PathOf(name));

    /// <exception cref="ArgumentException">The name is empty, too long, hidden or holds more than letters, digits and -_.@+ or spaces.</exception>
    public string PathOf(string name)
    {
        if (name.Length is 0 or > 200 || name[0] is '.' or ' ' || name[^1] is '.' or ' ' || name.AsSpan().ContainsAnyExcept(Plain))
            throw new ArgumentException($"\"{name}\" is no plain file name.", nameof(name));
        return System.IO.Path.Combine(Path, name);
    }
}
