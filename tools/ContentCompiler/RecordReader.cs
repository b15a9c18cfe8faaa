using Balance;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl.BotSettings;

namespace QVX.Content;

/// <summary>Creates records from rows. All are created before the first is read, so they may refer to each other in any order.</summary>
/// <param name="types">The types allowed in the files. A section is named after its type.</param>
internal sealed class RecordReader(IEnumerable<Type> types, ContentErrors errors)
{
    private readonly Dictionary<string, Type> _types = types
        .Where(type => type.IsAssignableTo(typeof(BaseBalance)) && !type.IsAbstract)
        .ToDictionary(type => type.Name);

    private readonly Dictionary<string, Row> _rows = [];
    private readonly HashSet<string> _unknownTypes = [];

    public BalanceDatabase Database { get; } = [];

    public Place PlaceOf(IBalance record) => _rows.TryGetValue(record.Name, out var row) ? row.Place : new Place("content", 0);

    public void Create(Row row)
    {
        if (!_types.TryGetValue(row.Type, out var type))
        {
            if (_unknownTypes.Add(row.Type)) errors.Add(row.Place, $"Unknown record type {row.Type}");
            return;
        }
        if (_rows.TryGetValue(row.Name, out var other))
        {
            errors.Add(row.Place, $"{row.Name} is also the name of the {other.Type} at {other.Place}");
            return;
        }

        _rows.Add(row.Name, row);
        var record = (BaseBalance)Activator.CreateInstance(type)!;
        record.Name = row.Name;
        Database.Add(record);
    }

    public void Import(IBalance record)
    {
        var row = _rows[record.Name];
        var cells = new CellMap(row) { ["Name"] = row.Name };
        try
        {
            record.Import(cells, Database);
            foreach (var key in FindMissingEnums(record, row)) errors.Add(row.Place, $"{row.Name}, {key}", "is missing");
            foreach (var key in cells.Keys) errors.Add(row.Cells[key].Place, $"{row.Type} has no {key}, or it ends a numbered list that has a gap");
        }
        catch (Exception e) when (e is FormatException or ArgumentException or KeyNotFoundException or InvalidCastException or OverflowException or IndexOutOfRangeException)
        {
            var message = ErrorExplanation.For(e, record.GetType(), cells.LastKey, cells.Last?.Text, Database);
            errors.Add(cells.Last?.Place ?? row.Place, $"{row.Name}, {cells.LastKey}", message);
        }
    }

    /// <summary>Finds missing enum values, which would default to the first one: a race without a Distance would be a mile long.</summary>
    private static IEnumerable<string> FindMissingEnums(IBalance record, Row row) => record.GetType().GetProperties()
        .Where(member => record is not BotDifficultyBalance) // the default for all modes without one of their own has no mode
        .Where(member => member is { CanWrite: true, PropertyType.IsEnum: true } && !row.Cells.ContainsKey(member.Name))
        .Select(member => member.Name);

    /// <summary>The same records always give the same bytes.</summary>
    public byte[] ToPackage(string name, string version, IEnumerable<IBalance> records)
    {
        var package = new BalancePackageData
        {
            Name = name,
            Version = version,
            Data = [.. records.Select(record => new BalanceSerializeData { Data = record, Sheet = Path.GetFileName(PlaceOf(record).File) })],
        };
        package.Hash = Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(Serializer.SerializeToBson(package)));
        return Serializer.SerializeToBson(package).Compress();
    }
}
