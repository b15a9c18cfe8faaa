using Balance;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>Everything that the game needs of a content folder, checked and ready to be written.</summary>
public sealed class ContentBuild
{
    private ContentBuild(BalanceCompiler compiler, string version) =>
        (Balance, Package, Assets) = (compiler.Balance, compiler.ToPackage(version), compiler.Assets(version));

    public GameBalance Balance { get; }
    public byte[] Package { get; }
    public BalanceAssetData Assets { get; }

    /// <returns>Null when there are errors.</returns>
    public static ContentBuild? Run(string folder, ContentErrors errors)
    {
        var compiler = BalanceCompiler.Compile(ContentReader.ReadFolder(Path.Combine(folder, "balance"), errors), errors);
        if (!errors.IsEmpty) return null;

        ContentRules.Check(compiler.Database, compiler.PlaceOf, errors);
        Texts.Check(folder, compiler.Database, compiler.PlaceOf, errors);
        ReleasedNames.Check(folder, compiler.Database, errors);
        if (!errors.IsEmpty) return null;

        var build = new ContentBuild(compiler, File.ReadAllText(Path.Combine(folder, "version.txt")).Trim());
        // What players get is the package, not the records that it was made of.
        var loaded = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(build.Package)));
        ContentRules.Check(loaded, compiler.PlaceOf, errors);
        return errors.IsEmpty ? build : null;
    }
}
