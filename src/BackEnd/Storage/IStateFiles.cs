namespace QVX.BackEnd;

/// <summary>Where a back end keeps its files. Names are plain ones; any thread may ask.</summary>
public interface IStateFiles
{
    /// <summary>Null when there is no such file.</summary>
    byte[]? Read(string name);

    /// <summary>Replaces the file as a whole, or fails and leaves it as it was.</summary>
    void Write(string name, ReadOnlySpan<byte> content);

    /// <summary>Takes the place of a file that has the new name. Harmless when there is no file of the old one.</summary>
    void Rename(string name, string newName);
}
