using System.Collections.Concurrent;

namespace QVX.BackEnd;

/// <summary>Keeps state files in memory, for games that store nothing on disk.</summary>
public sealed class MemoryFolder : IStateFiles
{
    private readonly ConcurrentDictionary<string, byte[]> _files = [];

    public IEnumerable<string> Names => _files.Keys;

    public byte[]? Read(string name) => _files.GetValueOrDefault(name);

    public void Write(string name, ReadOnlySpan<byte> content) => _files[name] = content.ToArray();

    public void Rename(string name, string newName)
    {
        if (_files.TryRemove(name, out var content)) _files[newName] = content;
    }
}
