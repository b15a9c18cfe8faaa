using QVX.Files;

namespace QVX.BackEnd;

/// <summary>Keeps state files in a folder on disk. A directory with a file's name is not read, and is renamed before the file is written.</summary>
public sealed class FolderFiles(DataFolder folder) : IStateFiles
{
    public byte[]? Read(string name) => Directory.Exists(folder.PathOf(name)) ? null : folder.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        RenameDirectory(name);
        folder.Write(name, content);
    }

    public void Rename(string name, string newName)
    {
        if (!folder.Exists(name)) return;
        RenameDirectory(newName);
        AtomicFile.Replace(folder.PathOf(name), folder.PathOf(newName));
    }

    private void RenameDirectory(string name)
    {
        var path = folder.PathOf(name);
        if (Directory.Exists(path)) Directory.Move(path, $"{path}.{Guid.NewGuid():N}");
    }
}
