using Balance;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Ref;

namespace QVX.Content;

/// <summary>
/// Compiles the text files of a content folder into the configuration that the game loads. All records are created before the first is
/// read, so files and records may be in any order.
/// </summary>
public sealed class BalanceCompiler
{
    /// <summary>Sections that are not records: input for generators and for <see cref="RivalGoals"/>.</summary>
    private static readonly HashSet<string> GeneratorSections = ["factors", "ladder", "upgrades", "prices", "shares", "handicaps"];

    private readonly RecordReader _records;

    private BalanceCompiler(ContentErrors errors) => _records = new RecordReader(typeof(BaseBalance).Assembly.GetTypes(), errors);

    public BalanceDatabase Database => _records.Database;

    public GameBalance Balance => Database.Get<GameBalance>();

    /// <summary>Reads and imports everything. If there are errors, the result must not be used.</summary>
    public static BalanceCompiler Compile(IReadOnlyList<Row> rows, ContentErrors errors)
    {
        foreach (var twin in rows.Where(row => row.Type is "factors" or "ladder" or "upgrades").GroupBy(row => (row.Type, row.Name)).SelectMany(group => group.Skip(1)))
            errors.Add(twin.Place, $"[{twin.Type}] has {twin.Name} twice");

        var compiler = new BalanceCompiler(errors);
        var factors = new Factors(rows, errors);
        foreach (var row in rows.Where(row => !GeneratorSections.Contains(row.Type))) compiler._records.Create(row);
        foreach (var row in UpgradeLadder.Make(rows, factors, errors)) compiler._records.Create(row);
        foreach (var row in LookPrices.Make(rows, factors, errors)) compiler._records.Create(row);

        // Records that could not be created would cause an error in every record that refers to them.
        if (!errors.IsEmpty) return compiler;

        // Amounts need to know whether their items can be divided, and rewards are listed in the order of the car classes.
        foreach (var record in compiler.Database.OrderBy(record => record switch { Item => 0, CarClassBalance => 1, _ => 2 }))
            compiler._records.Import(record);
        if (errors.IsEmpty) compiler.Link();
        return compiler;
    }

    public Place PlaceOf(IBalance record) => _records.PlaceOf(record);

    /// <summary>The root is written last: it is completed after loading and needs all other records by then.</summary>
    public byte[] ToPackage(string version) =>
        _records.ToPackage("Balance", version, Database.Where(record => record is not GameBalance).Order().Append(Balance));

    /// <summary>Returns all images and objects that records refer to.</summary>
    public BalanceAssetData Assets(string version) => new()
    {
        Name = "Balance",
        Version = version,
        AssetRefs = References<AssetRef>(),
        SpriteRefs = References<SpriteRef>(),
    };

    private T[] References<T>() where T : BaseVantraAssetRef =>
        [.. Database.OfType<IVantraAssetRefCollection<T>>().SelectMany(record => record.GetRefs()).Where(asset => asset.HasValue).Distinct().Order()];

    private void Link()
    {
        var root = new GameBalance();
        root.Import(new Dictionary<string, string> { ["Name"] = nameof(GameBalance) }, Database);
        foreach (var record in Database.GetAll<IBalance>().OfType<IBalancePostImport>()) record.PostImport();
        root.PostImport();
        Database.Add(root);
    }
}
