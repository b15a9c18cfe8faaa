using System.Collections;
using System.Reflection;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Ui;

public sealed class LeftoverTests
{
    public static TheoryData<Type> AllScreens =>
        [.. GameApp.Assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsSubclassOf(typeof(BaseScreen)) && !type.IsAbstract)];

    static LeftoverTests() => GameApp.Register();

    [Theory, MemberData(nameof(AllScreens))]
    public void OpeningAScreenTwiceLeaksNothing(Type screen)
    {
        using var stage = new ScreenStage();
        stage.Finish(ScreenA.Open());
        OpenAndClose();
        var before = Count();
        OpenAndClose();
        Assert.Equal(before, Count());
        Assert.Empty(stage.Errors);

        void OpenAndClose()
        {
            stage.Finish(ScreenStage.Open(screen));
            stage.Run(.2);
            stage.Finish(ScreenStage.Close(screen));
            stage.Run(3);
        }
    }

    /// <summary>
    /// Counts everything that could be left behind in the game: objects, event handlers, waits, routines and running animations. Loaded
    /// assets are left out: after a change of scene, they are released at the next garbage collection.
    /// </summary>
    internal static string Count()
    {
        var lines = new List<string> { $"objects {Scenes.Loaded.Sum(scene => scene.Objects.Count())}" };
        var loop = GameLoop.Current;
        var parts = (IDictionary)Fields(loop).First(field => field.Name == "_parts").GetValue(loop)!;
        foreach (var owner in parts.Values.Cast<object>().Append(loop).Concat(Fields(loop).Select(field => field.GetValue(loop))))
        {
            if (owner is null or string || owner.GetType().Name == "AssetCache" || owner.GetType().Namespace?.StartsWith("System") == true) continue;
            foreach (var field in Fields(owner))
            {
                var count = field.GetValue(owner) switch
                {
                    Delegate handlers => handlers.GetInvocationList().Length,
                    ICollection list => list.Count,
                    _ => 0,
                };
                if (count > 0) lines.Add($"{owner.GetType().Name}.{field.Name} {count}");
            }
        }
        return string.Join('\n', lines.Order());
    }

    private static FieldInfo[] Fields(object owner) =>
        owner.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
}
