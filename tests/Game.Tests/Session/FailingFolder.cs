using QVX.BackEnd;

namespace QVX.Tests.Session;

/// <summary>Files in memory, on a disk that may become full. They remain when the back end stops.</summary>
internal sealed class FailingFolder : IStateFiles
{
    private readonly MemoryFolder _files = new();

    /// <summary>The number of writes until the disk is full.</summary>
    public int WritesLeft { get; set; } = int.MaxValue;

    public byte[]? Read(string name) => _files.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        if (WritesLeft-- <= 0) throw new IOException("The disk is full.");
        _files.Write(name, content);
    }

    public void Rename(string name, string newName) => _files.Rename(name, newName);
}
