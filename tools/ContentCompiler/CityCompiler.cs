using Balance;
using QVX.BackEnd;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>Turns the tables of the city, which no rule reads, into a package of their own.</summary>
public sealed class CityCompiler
{
    private readonly RecordReader _records;

    private CityCompiler(ContentErrors errors) => _records = new RecordReader(typeof(Driver).Assembly.GetTypes(), errors);

    public BalanceDatabase Database => _records.Database;

    /// <param name="balanceRows">Prices grow from class to class as the balance says.</param>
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
