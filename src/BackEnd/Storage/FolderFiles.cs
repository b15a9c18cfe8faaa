using QVX.Files;

namespace QVX.BackEnd;

/// <summary>State files in a folder of the disk.</summary>
public sealed class FolderFiles(DataFolder folder) : IStateFiles
{
    public byte[]? Read(string name) => folder.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content) => folder.Write(name, content);

    public void Rename(string name, string newName)
    {
        if (folder.Exists(name)) SafeFile.Replace(folder.PathOf(name), folder.PathOf(newName));
    }
}
