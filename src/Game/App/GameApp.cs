using System.Reflection;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>What every way to run the game has in common: the window, the picture taker, tests.</summary>
public static class GameApp
{
    public const string Title = GameTitle.Text;

    /// <summary>Name of the folder among the user's application data.</summary>
    public const string DataFolder = "quarter-to-midnight";

    /// <summary>All that offer something under an address.</summary>
    public static readonly Assembly[] Assemblies =
    [
        typeof(WorldScenes).Assembly, typeof(Screens).Assembly, typeof(Services).Assembly, typeof(MainScreen).Assembly, typeof(GameApp).Assembly,
    ];

    /// <summary>Tells the engine what this game offers under an address.</summary>
    public static void Register()
    {
        foreach (var assembly in Assemblies) Catalogue.Add(assembly);
    }
}
