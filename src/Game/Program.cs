using QVX.Render;
using QVX.Sound;
using Vantra;
using Vantra.Audio;

namespace QVX;

internal static class Program
{
    private const string FirstScene = "Opening";

    /// <param name="arguments">A developer may name another scene to begin with.</param>
    private static int Main(string[] arguments)
    {
        AppData.Open(GameApp.DataFolder);
        // The driver takes a while to open a window. What needs none is done beside it.
        StripWorld.Prepare();
        var registered = Task.Run(GameApp.Register);
        using var host = Open();
        if (host is null) return 1;
        registered.GetAwaiter().GetResult();
        Services.Settings.Apply();
        if (Device.DrawsInSoftware) SparePixels(host);
        Playback.Open(new GameMix());
        if (!Scenes.Load(arguments.FirstOrDefault(FirstScene))) return 1;
        host.Run();
        return 0;
    }

    /// <summary>Without a graphics card a race can be driven all the same: in a small window and with plain light.</summary>
    private static void SparePixels(GameHost host)
    {
        host.Resize(800, 450);
        if (!Quality.Settings.IsQualityLevelSetByPlayer) Quality.Settings.QualityLevel = QualityLevel.Low;
    }

    private static GameHost? Open()
    {
        try
        {
            return new(GameApp.Title, 1600, 900);
        }
        catch (Exception e) when (e is InvalidOperationException or DllNotFoundException)
        {
            Console.Error.WriteLine($"The game cannot open its window ({e.Message}). It needs a display with OpenGL 4.1.");
            return null;
        }
    }
}
