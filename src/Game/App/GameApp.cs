using Vantra;

namespace QVX;

/// <summary>What every way to run the game has in common: the window, the picture taker, tests.</summary>
public static class GameApp
{
    public const string Title = "Quarter to Midnight";

    /// <summary>Name of the folder among the user's application data.</summary>
    public const string DataFolder = "quarter-to-midnight";

    /// <summary>Tells the engine what this game offers under an address.</summary>
    public static void Register() => Catalogue.Add(typeof(GameApp).Assembly);
}
