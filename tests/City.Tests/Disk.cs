using QVX.BackEnd;

namespace QVX.Evenings;

/// <summary>The back end's disk, which can be full, or be left in the middle of something by a process that is killed.</summary>
internal sealed class Disk : IStateFiles
{
    private readonly MemoryFolder _files = new();
    private readonly HashSet<string> _refused = [];

    /// <summary>For so many writes; null for any number.</summary>
    public int? Room { get; set; }

    /// <summary>Touches until the process is dead; null for no end.</summary>
    public int? Life { get; set; }

    public bool IsDead => Life == 0;

    public byte[]? Read(string name) => IsDead ? throw Death() : _refused.Contains(name) ? throw new IOException("Input/output error") : _files.Read(name);

    /// <summary>What lies there, whatever state the disk is in.</summary>
    public byte[]? Look(string name) => _files.Read(name);

    /// <summary>A part of it is another, is gone, or is not given out any more.</summary>
    public void Damage(string name, Random luck)
    {
        if (_files.Read(name) is not { Length: > 1 } content) return;
        var at = luck.Next(content.Length);
        switch (luck.Next(3))
        {
            case 0: _files.Write(name, content[..at]); break;
            case 1: _files.Write(name, [.. content[..at], (byte)'#', .. content[(at + 1)..]]); break;
            default: _refused.Add(name); break;
        }
    }

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        Touch();
        if (Room == 0) throw new IOException("No space left on device");
        Room--;
        _refused.Remove(name);
        _files.Write(name, content);
    }

    public void Rename(string name, string newName)
    {
        Touch();
        _refused.Remove(newName);
        if (_refused.Remove(name)) _refused.Add(newName);
        _files.Rename(name, newName);
    }

    private void Touch()
    {
        if (Life > 0) Life--;
        if (IsDead) throw Death();
    }

    private static IOException Death() => new("The process is dead.");
}
