using Vantra;

namespace QVX;

internal static class Program
{
    private const string FirstScene = "Start";

    /// <param name="arguments">A developer may name another scene to begin with.</param>
    private static int Main(string[] arguments)
    {
        AppData.Open(GameApp.DataFolder);
        GameApp.Register();
        try
        {
            using var host = new GameHost(GameApp.Title, 1600, 900);
            if (!Scenes.Load(arguments.FirstOrDefault(FirstScene))) return 1;
            host.Run();
            return 0;
        }
        catch (InvalidOperationException e)
        {
            Console.Error.WriteLine($"The game cannot open its window ({e.Message}).");
            return 1;
        }
    }
}
