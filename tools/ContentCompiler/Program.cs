using QVX.Content;
using QVX.Serialization;

// ContentCompiler [content folder] [output folder]
// The game's build runs it; both folders have the places that the repository gives them.
var folder = args.ElementAtOrDefault(0) ?? "content";
var output = args.ElementAtOrDefault(1) ?? "artifacts/content";

var errors = new ContentErrors();
if (ContentBuild.Run(folder, errors) is not { } build)
{
    foreach (var error in errors.All) Console.Error.WriteLine(error);
    return 1;
}

var generated = Directory.CreateDirectory(Path.Combine(output, "Balance", "Generated")).FullName;
File.WriteAllBytes(Path.Combine(generated, "BalancePackageData.package"), build.Package);
File.WriteAllBytes(Path.Combine(generated, build.Assets.GenerateFileNameWithExtension()), Serializer.SerializeToBson(build.Assets));
return 0;
