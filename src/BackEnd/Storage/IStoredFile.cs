namespace QVX.BackEnd;

/// <summary>The root of a stored file.</summary>
public interface IStoredFile
{
    /// <summary>The format version, which tells the game whether it can read the file; null in the oldest files.</summary>
    int? Format { get; set; }

    /// <summary>Whether the file is complete and belongs under this name.</summary>
    bool IsValid(string name);
}

/// <summary>Describes records that are only stored in files, never sent.</summary>
public static class StoredRecord
{
    /// <summary>The module that files name for them.</summary>
    public const string Module = "Scripts";
}
