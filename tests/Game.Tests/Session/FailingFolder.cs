using QVX.BackEnd;

namespace QVX.Tests.Session;

/// <summary>Files in memory on a disk that may fill up. They outlive the back end that wrote them.</summary>
internal sealed class FailingFolder : IStateFiles
{
    private readonly MemoryFolder _files = new();

    /// <summary>So many writes still succeed.</summary>
    public int WritesLeft { get; set; } = int.MaxValue;

    public byte[]? Read(string name) => _files.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        if (WritesLeft-- <= 0) throw new IOException("The disk is full.");
        _files.Write(name, content);
    }

    public void Rename(string name, string newName) => _files.Rename(name, newName);
}
