namespace QVX.BackEnd;

/// <summary>Stores a back end's files. Names contain no path. Thread-safe.</summary>
public interface IStateFiles
{
    /// <summary>Reads a file; null when there is none.</summary>
    byte[]? Read(string name);

    /// <summary>Replaces the file atomically: if it fails, the file stays as it was.</summary>
    void Write(string name, ReadOnlySpan<byte> content);

    /// <summary>Renames a file and replaces one that has the new name. Does nothing if there is no file with the old name.</summary>
    void Rename(string name, string newName);
}
