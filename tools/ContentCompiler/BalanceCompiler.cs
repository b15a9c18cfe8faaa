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
    /// <summary>Sections that are no records: generators, and what <see cref="RivalGoals"/> reads.</summary>
    private static readonly HashSet<string> Others = ["factors", "ladder", "upgrades", "prices", "shares", "handicaps"];

    private readonly RecordReader _records;

    private BalanceCompiler(ContentErrors errors) => _records = new RecordReader(typeof(BaseBalance).Assembly.GetTypes(), errors);

    public BalanceDatabase Database => _records.Database;

    public GameBalance Balance => Database.Get<GameBalance>();

    /// <summary>Reads and imports everything. With errors, the result is not fit for use.</summary>
    public static BalanceCompiler Compile(IReadOnlyList<Row> rows, ContentErrors errors)
    {
        foreach (var twin in rows.Where(row => row.Type is "factors" or "ladder" or "upgrades").GroupBy(row => (row.Type, row.Name)).SelectMany(group => group.Skip(1)))
            errors.Add(twin.Place, $"[{twin.Type}] has {twin.Name} twice");

        var compiler = new BalanceCompiler(errors);
        var factors = new Factors(rows, errors);
        foreach (var row in rows.Where(row => !Others.Contains(row.Type))) compiler._records.Create(row);
        foreach (var row in UpgradeLadder.Make(rows, factors, errors)) compiler._records.Create(row);
        foreach (var row in PaintShop.Make(rows, factors, errors)) compiler._records.Create(row);

        // What could not be written down would be missed by every record that names it.
        if (!errors.IsEmpty) return compiler;

        // Amounts ask their items whether they can be divided, and rewards are listed in the order of the car classes.
        foreach (var record in compiler.Database.OrderBy(record => record switch { Item => 0, CarClassBalance => 1, _ => 2 }))
            compiler._records.Import(record);
        if (errors.IsEmpty) compiler.Link();
        return compiler;
    }

    public Place PlaceOf(IBalance record) => _records.PlaceOf(record);

    /// <summary>The root comes last: it is completed when it has been read, and needs everything else to be there.</summary>
    public byte[] ToPackage(string version) =>
        _records.ToPackage("Balance", version, Database.Where(record => record is not GameBalance).Order().Append(Balance));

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

    private void Link()
    {
        var root = new GameBalance();
        root.Import(new Dictionary<string, string> { ["Name"] = nameof(GameBalance) }, Database);
        foreach (var record in Database.GetAll<IBalance>().OfType<IBalancePostImport>()) record.PostImport();
        root.PostImport();
        Database.Add(root);
    }
}
