using System.Security.Cryptography;
using Balance;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Ref;

namespace QVX.Content;

/// <summary>
/// Turns the text files of a content folder into the configuration that the game loads. All records exist before the
/// first is read, so files and records may stand in any order.
/// </summary>
public sealed class BalanceCompiler
{
    private static readonly Dictionary<string, Type> RecordTypes = typeof(BaseBalance).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(BaseBalance)) && !type.IsAbstract)
        .ToDictionary(type => type.Name);

    private static readonly HashSet<string> Generators = ["factors", "ladder", "upgrades", "prices"];

    private readonly ContentErrors _errors;
    private readonly Dictionary<string, Row> _rows = [];
    private readonly HashSet<string> _unknownTypes = [];

    private BalanceCompiler(ContentErrors errors) => _errors = errors;

    public BalanceDatabase Database { get; private set; } = [];

    public GameBalance Balance => Database.Get<GameBalance>();

    /// <summary>Reads and imports everything. With errors, the result is not fit for use.</summary>
    public static BalanceCompiler Compile(IReadOnlyList<Row> rows, ContentErrors errors)
    {
        foreach (var twin in rows.Where(row => row.Type is "factors" or "ladder" or "upgrades").GroupBy(row => (row.Type, row.Name)).SelectMany(group => group.Skip(1)))
            errors.Add(twin.Place, $"[{twin.Type}] has {twin.Name} twice");

        var compiler = new BalanceCompiler(errors);
        var factors = new Factors(rows, errors);
        foreach (var row in rows.Where(row => !Generators.Contains(row.Type))) compiler.Create(row);
        foreach (var row in UpgradeLadder.Make(rows, factors, errors)) compiler.Create(row);
        foreach (var row in PaintShop.Make(rows, factors, errors)) compiler.Create(row);

        // Amounts ask their items whether they can be divided, and rewards are listed in the order of the car classes.
        foreach (var record in compiler.Database.OrderBy(record => record switch { Item => 0, CarClassBalance => 1, _ => 2 }))
            compiler.Import(record);
        if (errors.IsEmpty) compiler.Link();
        return compiler;
    }

    public Place PlaceOf(IBalance record) => _rows.TryGetValue(record.Name, out var row) ? row.Place : new Place("content", 0);

    /// <summary>The same records always give the same bytes.</summary>
    public byte[] ToPackage(string version)
    {
        BalanceSerializeData[] records =
        [
            // The root comes last: it is completed when it has been read, and needs everything else to be there.
            .. Database.Where(record => record is not GameBalance).Order().Append(Balance).Select(record => new BalanceSerializeData
            {
                Data = record,
                Sheet = Path.GetFileName(PlaceOf(record).File),
            }),
        ];
        var package = new BalancePackageData { Name = "Balance", Version = version, Data = records };
        package.Hash = Convert.ToHexStringLower(SHA256.HashData(Serializer.SerializeToBson(package)));
        return Serializer.SerializeToBson(package).Compress();
    }

    /// <summary>Every picture and object that a record names.</summary>
    public BalanceAssetData Assets(string version) => new()
    {
        Name = "Balance",
        Version = version,
        AssetRefs = References<AssetRef>(),
        SpriteRefs = References<SpriteRef>(),
    };

    private T[] References<T>() where T : BaseVantraAssetRef =>
        [.. Database.OfType<IVantraAssetRefCollection<T>>().SelectMany(record => record.GetRefs()).Where(asset => asset.HasValue).Distinct().Order()];

    private void Create(Row row)
    {
        if (!RecordTypes.TryGetValue(row.Type, out var type))
        {
            if (_unknownTypes.Add(row.Type)) _errors.Add(row.Place, $"There are no records of type {row.Type}");
            return;
        }
        if (_rows.TryGetValue(row.Name, out var other))
        {
            _errors.Add(row.Place, $"{row.Name} is also the name of the {other.Type} at {other.Place}");
            return;
        }

        _rows.Add(row.Name, row);
        var record = (BaseBalance)Activator.CreateInstance(type)!;
        record.Name = row.Name;
        Database.Add(record);
    }

    private void Import(IBalance record)
    {
        var row = _rows[record.Name];
        var cells = new CellMap(row) { ["Name"] = row.Name };
        try
        {
            record.Import(cells, Database);
            foreach (var key in cells.Keys) _errors.Add(row.Cells[key].Place, $"{row.Type} has no {key}, or it ends a numbered list that has a gap");
        }
        catch (Exception e) when (e is FormatException or ArgumentException or KeyNotFoundException or InvalidCastException or OverflowException or IndexOutOfRangeException)
        {
            _errors.Add(cells.LastRead, $"{row.Name}: {e.Message}");
        }
    }

    private void Link()
    {
        var root = new GameBalance();
        root.Import(new Dictionary<string, string> { ["Name"] = nameof(GameBalance) }, Database);
        foreach (var record in Database.GetAll<IBalance>().OfType<IBalancePostImport>()) record.PostImport();
        root.PostImport();
        Database.Add(root);
    }
}
