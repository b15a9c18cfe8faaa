using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.SerializationData.Balance;

/// <summary>
/// Base of all configuration records. They are filled once, by import or from a package, and are read-only afterwards.
/// Members that the content must provide are declared non-nullable; the content compiler enforces it.
/// </summary>
[Record(RecordModule.Data)]
public abstract class BaseBalance : IBalance
{
    public string Name { get; set; } = null!;

    [JsonIgnore] public IDictionary<string, string> Fields { get; private set; } = null!;
    [JsonIgnore] public IBalanceDatabase Db { get; private set; } = null!;

    public void Import(IDictionary<string, string> fields, IBalanceDatabase db)
    {
        Fields = fields;
        Db = db;
        Name = this.ImportString(nameof(Name));
        Import();
    }

    /// <summary>Reads the record's own members from <see cref="Fields"/>, each from the column of its name.</summary>
    protected virtual void Import() => ColumnReader.Import(this);

    public int CompareTo(IBalance? other) =>
        ReferenceEquals(other, this) ? 0 : other is null ? 1 : string.CompareOrdinal(Name, other.Name);

    public override string ToString() => $"{GetType().Name} {Name}";
}
