using QVX.BackEnd;

namespace QVX.Tests;

/// <summary>Files of a process that crashes at a given disk operation. What was written before remains.</summary>
internal sealed class CrashingFolder : IStateFiles
{
    private readonly MemoryFolder _files = new();

    public CrashingFolder() { }

    public CrashingFolder(CrashingFolder copied)
    {
        foreach (var name in copied.Names) _files.Write(name, copied._files.Read(name));
    }

    public IEnumerable<string> Names => _files.Names;

    /// <summary>Disk operations left until the crash; null for no crash.</summary>
    public int? OperationsUntilCrash { get; set; }

    /// <summary>The name of a file that cannot be read.</summary>
    public string? Unreadable { get; set; }

    /// <summary>Called while the next file is being written.</summary>
    public Action? OnNextWrite { get; set; }

    public byte[]? Read(string name)
    {
        if (OperationsUntilCrash == 0) throw new IOException("The process is dead.");
        return name == Unreadable ? throw new IOException("Input/output error") : _files.Read(name);
    }

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        Live();
        _files.Write(name, content);
        var meanwhile = OnNextWrite;
        OnNextWrite = null;
        meanwhile?.Invoke();
    }

    public void Rename(string name, string newName)
    {
        Live();
        if (name == Unreadable) Unreadable = newName;
        _files.Rename(name, newName);
    }

    private void Live()
    {
        if (OperationsUntilCrash == 0) throw new IOException("The process is dead.");
        OperationsUntilCrash--;
    }
}
