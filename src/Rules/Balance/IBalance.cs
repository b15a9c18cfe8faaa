namespace QVX.SerializationData.Balance;

/// <summary>A row of the game's configuration.</summary>
public interface IBalance : IComparable<IBalance>
{
    /// <summary>Unique among all records, whatever their type.</summary>
    string Name { get; }

    /// <summary>The row that is being imported. Every cell is removed when it is read.</summary>
    IDictionary<string, string> Fields { get; }

    IBalanceDatabase Db { get; }

    void Import(IDictionary<string, string> fields, IBalanceDatabase db);
}

public interface IBalanceDatabase
{
    /// <summary>Returns the record whose name is that of its type.</summary>
    T Get<T>() where T : IBalance;

    T Get<T>(string name) where T : IBalance;

    /// <summary>Returns all records of a type and of its derived types, sorted by name.</summary>
    T[] GetAll<T>() where T : IBalance;
}

/// <summary>A record with a second import step, which runs after all records have been read.</summary>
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
