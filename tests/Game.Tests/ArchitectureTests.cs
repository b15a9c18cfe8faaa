using System.Reflection;
using QVX.Serialization;
using QVX.UI;

namespace QVX.Tests;

public class ArchitectureTests
{
    /// <summary>The projects that each project may reference. Rules and race must not depend on windows, graphics or sound.</summary>
    private static readonly Dictionary<string, string[]> Allowed = new()
    {
        ["Foundation"] = [],
        ["Physics"] = ["Foundation"],
        ["Rules"] = ["Foundation"],
        ["Race"] = ["Foundation", "Physics", "Rules"],
        ["Remote"] = ["Foundation", "Physics", "Rules", "Race"],
        ["BackEnd"] = ["Foundation", "Physics", "Rules", "Race", "Remote"],
        ["Vantra"] = ["Foundation"],
        ["World"] = ["Foundation", "Physics", "Rules", "Race", "Vantra"],
        ["Ui"] = ["Foundation", "Physics", "Rules", "Race", "Vantra", "World"],
        ["Client"] = ["Foundation", "Physics", "Rules", "Race", "Remote", "BackEnd", "Vantra", "World", "Ui"],
        ["Screens"] = ["Foundation", "Physics", "Rules", "Race", "Remote", "BackEnd", "Vantra", "World", "Ui", "Client"],
    };

    /// <summary>
    /// The folders of the client, each with those that it may use; folders that are not listed may use all. If two match a file, the
    /// longer one counts. Screens and the race scene never refer to each other.
    /// </summary>
    private static readonly Dictionary<string, string[]> GameFolders = new()
    {
        ["Client/RaceSettings"] = [],
        ["Client/Seams"] = ["Client/RaceSettings"],
        ["Client/Session"] = ["Client/Seams"],
        ["Client/Session/Demo"] = ["Client/Services", "Client/Session", "Client/Seams"],
        ["Client/Services"] = ["Client/Session", "Client/Seams", "Client/RaceSettings"],
        ["Client/Widgets"] = ["Client/Services", "Client/Session", "Client/Seams", "Client/RaceSettings"],
        ["Screens"] = ["Client/Widgets", "Client/Services", "Client/Session", "Client/Seams", "Client/RaceSettings"],
        ["Game/RaceScene"] = ["Client/Widgets", "Client/Services", "Client/Session", "Client/Seams", "Client/RaceSettings"],
        ["Game/Analytics"] = // it only handles their events
            ["Screens", "Game/RaceScene", "Client/Services", "Client/Session", "Client/Seams", "Client/RaceSettings"],
    };

    private static readonly string[] EngineLibraries = ["SDL3-CS", "Silk.NET.OpenGL", "SkiaSharp", "HarfBuzzSharp"];

    public static TheoryData<string> Rooms => [.. Allowed.Keys];

    [Theory, MemberData(nameof(Rooms))]
    public void AProjectOnlyUsesThoseBelowIt(string room)
    {
        var used = Assembly.Load(room).GetReferencedAssemblies().Select(a => a.Name!).ToArray();

        Assert.Empty(used.Where(name => Allowed.ContainsKey(name) || name is "Game" or "Shelf").Except(Allowed[room]));
        if (room is not ("Vantra" or "World" or "Ui" or "Client" or "Screens")) Assert.Empty(used.Intersect(EngineLibraries));
    }

    /// <summary>Code that is needed must be moved from the shelf to its project first.</summary>
    [Fact]
    public void TheGameDoesNotReferenceTheShelf() =>
        Assert.DoesNotContain(typeof(GameApp).Assembly.GetReferencedAssemblies(), static used => used.Name == "Shelf");

    [Fact]
    public void StoredRecordsAreFoundInAllProjects() =>
        Assert.Equal(Allowed.Keys.Append("Game").Except(["Foundation"]).Order(), GameTypes.AssemblyNames.Order());

    [Fact]
    public void FoldersOfTheClientOnlyUseThoseBelowThem()
    {
        using var arrows = new SourceDependencies(typeof(Services).Assembly, typeof(MainScreen).Assembly, typeof(GameApp).Assembly);
        var wrong = from arrow in arrows.Read().Where(arrow => !arrow.Used.Contains("/obj/"))
                    let user = FolderOf(arrow.User)
                    let used = FolderOf(arrow.Used)
                    where user is not null && user != used && (used is null || !GameFolders[user].Contains(used))
                    select $"{InSource(arrow.User)} → {InSource(arrow.Used)}";
        if (wrong.Distinct().Order().ToArray() is { Length: > 0 } found) Assert.Fail(string.Join('\n', found));
    }

    /// <summary>Returns null for files above the listed folders.</summary>
    private static string? FolderOf(string file) =>
        GameFolders.Keys.Where(folder => InSource(file).StartsWith(folder + '/', StringComparison.Ordinal)).MaxBy(folder => folder.Length);

    private static string InSource(string file) => file.Replace('\\', '/')[(file.LastIndexOf("src/", StringComparison.Ordinal) + "src/".Length)..];
}
