using Balance;
using QVX.BackEnd;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>Compiles the city's tables into a separate package, because the game's rules do not read them.</summary>
public sealed class CityCompiler
{
    private readonly RecordReader _records;

    private CityCompiler(ContentErrors errors) => _records = new RecordReader(typeof(Driver).Assembly.GetTypes(), errors);

    public BalanceDatabase Database => _records.Database;

    /// <param name="balanceRows">Contains the factors by which prices grow from class to class.</param>
    public static CityCompiler Compile(IReadOnlyList<Row> rows, IReadOnlyList<Row> balanceRows, GameBalance balance, ContentErrors errors)
    {
        var compiler = new CityCompiler(errors);
        foreach (var row in rows) compiler._records.Create(row);
        foreach (var factor in balanceRows.Where(row => row.Type == "factors"))
            compiler._records.Create(new Row(nameof(PriceFactor), factor.Name, factor.Place) { [nameof(PriceFactor.Price)] = factor[nameof(PriceFactor.Price)] });

        foreach (var record in compiler.Database) compiler._records.Import(record);
        if (errors.IsEmpty) ContentRules.CheckCity(compiler.Database, balance, compiler.PlaceOf, errors);
        return compiler;
    }

    public Place PlaceOf(IBalance record) => _records.PlaceOf(record);

    public byte[] ToPackage(string version) => _records.ToPackage("City", version, Database.Order());
}
