using System.Reflection;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Shared by every program that runs the game: the game itself, the screenshot tool and the tests.</summary>
public static class GameApp
{
    public const string Title = GameTitle.Text;

    /// <summary>Name of the folder among the user's application data.</summary>
    public const string DataFolder = "quarter-to-midnight";

    /// <summary>The assemblies that contain scenes and templates with an address.</summary>
    public static readonly Assembly[] Assemblies =
    [
        typeof(WorldScenes).Assembly, typeof(Screens).Assembly, typeof(Services).Assembly, typeof(MainScreen).Assembly, typeof(GameApp).Assembly,
    ];

    /// <summary>Registers everything in this game that has an address with the engine.</summary>
    public static void Register()
    {
        foreach (var assembly in Assemblies) Catalogue.Add(assembly);
    }
}
