namespace QVX.BackEnd;

/// <summary>The root of a stored file.</summary>
public interface IStoredFile
{
    /// <summary>By which a game knows whether it can read the file; null in the oldest ones.</summary>
    int? Format { get; set; }

    /// <summary>Whether it holds what it must, and belongs under its name.</summary>
    bool IsWhole(string name);
}

/// <summary>Records that stand in files only.</summary>
public static class StoredRecord
{
    /// <summary>The module that files name for them.</summary>
    public const string Module = "Scripts";
}
