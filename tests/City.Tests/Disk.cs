using QVX.BackEnd;

namespace QVX.Evenings;

/// <summary>The back end's disk, which can be full, or be left in the middle of something by a process that is killed.</summary>
internal sealed class Disk : IStateFiles
{
    private readonly MemoryFolder _files = new();

    public bool IsFull { get; set; }

    /// <summary>Touches until the process is dead; null for no end.</summary>
    public int? Life { get; set; }

    public bool IsDead => Life == 0;

    public byte[]? Read(string name) => IsDead ? throw Death() : _files.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        Touch();
        if (IsFull) throw new IOException("No space left on device");
        _files.Write(name, content);
    }

    public void Rename(string name, string newName)
    {
        Touch();
        _files.Rename(name, newName);
    }

    private void Touch()
    {
        if (Life > 0) Life--;
        if (IsDead) throw Death();
    }

    private static IOException Death() => new("The process is dead.");
}
