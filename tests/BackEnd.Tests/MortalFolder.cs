using QVX.BackEnd;

namespace QVX.Tests;

/// <summary>Files of a process that is killed at a certain touch of the disk. What was written until then stays.</summary>
internal sealed class MortalFolder : IStateFiles
{
    private readonly MemoryFolder _files = new();

    public MortalFolder() { }

    public MortalFolder(MortalFolder copied)
    {
        foreach (var name in copied.Names) _files.Write(name, copied._files.Read(name));
    }

    public IEnumerable<string> Names => _files.Names;

    /// <summary>Touches that are left; null for no end.</summary>
    public int? Life { get; set; }

    /// <summary>The file that the disk does not give out, as long as it has this name.</summary>
    public string? Unreadable { get; set; }

    /// <summary>Happens while the next file is written.</summary>
    public Action? Meanwhile { get; set; }

    public byte[]? Read(string name)
    {
        if (Life == 0) throw new IOException("The process is dead.");
        return name == Unreadable ? throw new IOException("Input/output error") : _files.Read(name);
    }

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        Live();
        _files.Write(name, content);
        var meanwhile = Meanwhile;
        Meanwhile = null;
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
        if (Life == 0) throw new IOException("The process is dead.");
        Life--;
    }
}
