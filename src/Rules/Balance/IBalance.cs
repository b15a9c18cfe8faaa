namespace QVX.SerializationData.Balance;

/// <summary>A row of the game's configuration.</summary>
public interface IBalance : IComparable<IBalance>
{
    /// <summary>Unique among all records, whatever their type.</summary>
    string Name { get; }

    /// <summary>The row being imported; readers take out what they have read.</summary>
    IDictionary<string, string> Fields { get; }

    IBalanceDatabase Db { get; }

    void Import(IDictionary<string, string> fields, IBalanceDatabase db);
}

public interface IBalanceDatabase
{
    /// <summary>The record that is named like its type.</summary>
    T Get<T>() where T : IBalance;

    T Get<T>(string name) where T : IBalance;

    /// <summary>All records of a type and of those derived from it, sorted by name.</summary>
    T[] GetAll<T>() where T : IBalance;
}

/// <summary>A record with a second step, after all records were imported.</summary>
public interface IBalancePostImport
{
    void PostImport();
}

public interface IBalanceValidate
{
    void Validate(IBalanceValidator validator);
}

public interface IBalanceValidator
{
    void Error(object? value, string propertyName, string reason, string message);
}

/// <summary>A record that patches may change.</summary>
public interface IBalancePatchable
{
    void Replace(IDictionary<string, object?> fields, IBalanceDatabase db);
}
