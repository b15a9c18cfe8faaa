using QVX.Content;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

// ContentCompiler [content folder] [output folder] [--rivals] [--report] [--mistakes] [--release]
// Called by the game's build. The defaults are the repository's own folders.
var folders = args.Where(arg => !arg.StartsWith('-')).ToArray();
var folder = folders.ElementAtOrDefault(0) ?? "content";
var output = folders.ElementAtOrDefault(1) ?? "artifacts/content";

var errors = new ContentErrors();
if (ContentBuild.Run(folder, errors) is not { } build)
{
    foreach (var error in errors.All) Console.Error.WriteLine(error);
    return 1;
}

if (args.Contains("--rivals"))
{
    new RivalTuner(build).Tune();
    build = ContentBuild.Run(folder, errors) ?? throw new InvalidDataException(errors.All.First().ToString());
}

Write("Balance/Generated/BalancePackageData.package", build.Package);
Write("Balance/Generated/CityPackageData.package", build.CityPackage);
Write("Balance/Generated/BalanceAssetData.assets", Serializer.SerializeToBson(build.Assets));
Write("VyroConfigs/cars.json", System.Text.Encoding.UTF8.GetBytes(build.Cars.ToJson()));

if (args.Contains("--release")) ReleasedNames.Release(folder, build.Database);
if (args.Contains("--report")) new BalancingReport(build.Database.Get<GameBalance>(), build.Cars).Write(Console.Out);
if (args.Contains("--mistakes")) new BalancingReport(build.Database.Get<GameBalance>(), build.Cars).WriteMistakes(Console.Out);
return 0;

void Write(string name, byte[] bytes)
{
    var file = Path.Combine(output, name);
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllBytes(file, bytes);
}
