using QVX.BackEnd;

namespace QVX.Simulation;

/// <summary>The back end's disk. It can be full, and a process that crashes can leave its work on it unfinished.</summary>
internal sealed class Disk : IStateFiles
{
    private readonly MemoryFolder _files = new();
    private readonly HashSet<string> _unreadable = [];

    /// <summary>Writes left until the disk is full; null for no limit.</summary>
    public int? WritesUntilFull { get; set; }

    /// <summary>Writes and renames left until the process crashes; null for no crash.</summary>
    public int? OperationsUntilCrash { get; set; }

    public bool HasCrashed => OperationsUntilCrash == 0;

    public byte[]? Read(string name) => HasCrashed ? throw CreateCrash() : _unreadable.Contains(name) ? throw new IOException("Input/output error") : _files.Read(name);

    /// <summary>Reads a file whatever state the disk is in.</summary>
    public byte[]? Peek(string name) => _files.Read(name);

    /// <summary>Truncates a file, changes one of its bytes, or makes it unreadable.</summary>
    public void Damage(string name, Random random)
    {
        if (_files.Read(name) is not { Length: > 1 } content) return;
        var position = random.Next(content.Length);
        switch (random.Next(3))
        {
            case 0: _files.Write(name, content[..position]); break;
            case 1: _files.Write(name, [.. content[..position], (byte)'#', .. content[(position + 1)..]]); break;
            default: _unreadable.Add(name); break;
        }
    }

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        CountOperation();
        if (WritesUntilFull == 0) throw new IOException("No space left on device");
        WritesUntilFull--;
        _unreadable.Remove(name);
        _files.Write(name, content);
    }

    public void Rename(string name, string newName)
    {
        CountOperation();
        _unreadable.Remove(newName);
        if (_unreadable.Remove(name)) _unreadable.Add(newName);
        _files.Rename(name, newName);
    }

    private void CountOperation()
    {
        if (OperationsUntilCrash > 0) OperationsUntilCrash--;
        if (HasCrashed) throw CreateCrash();
    }

    private static IOException CreateCrash() => new("The process is dead.");
}
