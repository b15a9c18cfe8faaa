using System.Reflection;

namespace QVX.Tests;

public class ArchitectureTests
{
    /// <summary>What each room may use; the rules and the race stay free of windows, pictures and sound.</summary>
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
    };

    private static readonly string[] EngineLibraries = ["SDL3-CS", "Silk.NET.OpenGL", "SkiaSharp", "HarfBuzzSharp"];

    public static TheoryData<string> Rooms => [.. Allowed.Keys];

    [Theory, MemberData(nameof(Rooms))]
    public void ARoomUsesOnlyWhatStandsBelowIt(string room)
    {
        var used = Assembly.Load(room).GetReferencedAssemblies().Select(a => a.Name!).ToArray();

        Assert.Empty(used.Where(name => Allowed.ContainsKey(name) || name == "Game").Except(Allowed[room]));
        if (room is not ("Vantra" or "World" or "Ui")) Assert.Empty(used.Intersect(EngineLibraries));
    }
}
