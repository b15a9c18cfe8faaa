using QVX.Files;

namespace QVX.BackEnd;

/// <summary>State files in a folder of the disk. A folder that stands in a file's place is no file, and makes room.</summary>
public sealed class FolderFiles(DataFolder folder) : IStateFiles
{
    public byte[]? Read(string name) => Directory.Exists(folder.PathOf(name)) ? null : folder.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        MakeRoom(name);
        folder.Write(name, content);
    }

    public void Rename(string name, string newName)
    {
        if (!folder.Exists(name)) return;
        MakeRoom(newName);
        SafeFile.Replace(folder.PathOf(name), folder.PathOf(newName));
    }

    private void MakeRoom(string name)
    {
        var path = folder.PathOf(name);
        if (Directory.Exists(path)) Directory.Move(path, $"{path}.{Guid.NewGuid():N}");
    }
}
