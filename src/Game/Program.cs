using System.Runtime.InteropServices;
using QVX.Files;
using QVX.Render;
using QVX.Sound;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Audio;

namespace QVX;

internal static class Program
{
    private const string FirstScene = "Bootstrap";

    /// <param name="arguments">
    /// <c>--profile NAME</c> plays with data of its own, so as another player; the desktop brings links of the game. A developer may
    /// name another scene to begin with, and have log and cheats at hand with <c>--debug</c>.
    /// </param>
    private static int Main(string[] arguments)
    {
        LoadingMeter.StartWatch("First picture");
        LoadingMeter.StartWatch("Window");
        if (StartOptions.Read(arguments, FirstScene) is not { } options) return 2;
        if (IsForAnother(options.Link)) return 0;
        AppData.Open(options.DataFolder);
        using var data = TakeData();
        if (data is null && IsForAnother(options.Link)) return 0; // it has only just begun
        if (data is null) AppData.UseTemporary(); // the other game goes on undisturbed
        else AppLogPrinter.InitializeRuntime(AppData.Folder);
        Log.Info($"{GameApp.Title} {AppInfo.Version}, {RuntimeInformation.OSDescription}, {Environment.ProcessorCount} cores, {Device.MemoryMegabytes} MB");

        var still = options.Scene == FirstScene ? GameHost.ReadStill(SplashScreen.Ground) : Task.FromResult<SKBitmap?>(null);
        // The driver takes a while to open a window. What needs none is done beside it.
        Preload.Begin(AppData.Folder);
        StripWorld.Prepare();
        var registered = Task.Run(GameApp.Register);
        using var host = Open(still);
        if (host is null) return 1;
        using var links = data is null ? null : new LinkPost(AppData.Folder, link => host.Loop.Post(() => Input.Feed(new(InputKind.LinkOpened) { Text = link })));
        _ = Task.Run(LinkScheme.Register);
        LoadingMeter.StopWatch("Window");
        if (OperatingSystem.IsLinux()) ShowIcon(host);
        Log.Info($"Drawn by {Device.GraphicsName}, {Graphics.ScreenSize.Width} x {Graphics.ScreenSize.Height}");
        registered.GetAwaiter().GetResult();
        Services.Settings.Apply();
        if (Device.DrawsInSoftware) SpareLight();
        else
        {
            DependencyInjector.Resolve<GPUQualitySettings>().DetectQualitySettings();
            TierWatch.Begin();
        }
        (StartScene.IsOpenAlready, StartScene.LaunchLink) = (data is null, options.Link);
        if (options.IsDebugged) Tools.DevelopmentTools.Begin();
        if (!Scenes.Load(options.Scene)) return 1;
        if (data is not null && AppData.IsTemporary) StartNotices.Add("lbl_notice_temporary");
        OpenSound().Forget();
        host.Run();
        Preload.End();
        return 0;
    }

    /// <summary>A link goes to the game that runs already.</summary>
    private static bool IsForAnother(string link) =>
        link.Length > 0 && LinkPost.Deliver(link, Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData));

    /// <returns>Null when another game has the data.</returns>
    private static IDisposable? TakeData()
    {
        try
        {
            return DataLock.TryTake(AppData.Folder);
        }
        catch (UnauthorizedAccessException)
        {
            AppData.UseTemporary(); // whoever started the game as another user before has left files of his
            return DataLock.TryTake(AppData.Folder);
        }
    }

    /// <summary>After the first picture: the device takes its time to answer.</summary>
    private static async Task OpenSound()
    {
        await Frame.Next();
        await Frame.Next();
        Playback.Open(new GameMix());
        AudioCore.Create();
    }

    private static void ShowIcon(GameHost host)
    {
        using var icon = ProgramIcon.Draw(128);
        host.ShowIcon(icon);
    }

    /// <summary>Plain light is what a machine without a graphics card can draw.</summary>
    private static void SpareLight()
    {
        if (!Quality.Settings.IsQualityLevelSetByPlayer) Quality.Settings.QualityLevel = QualityLevel.Low;
    }

    private static GameHost? Open(Task<SKBitmap?> still)
    {
        try
        {
            // Without a graphics card a race can be driven in the smaller window all the same.
            return new(GameApp.Title, 1600, 900, slow: (800, 450), opened: host =>
            {
                using var picture = still.GetAwaiter().GetResult();
                if (picture is not null) host.ShowStill(picture);
                LoadingMeter.StopWatch("First picture");
            });
        }
        catch (Exception e) when (e is InvalidOperationException or DllNotFoundException)
        {
            var reason = $"The game cannot open its window ({e.Message}). It needs a display with OpenGL 4.1.";
            Log.Error(reason);
            if (e is InvalidOperationException) NativeWindow.Complain(GameApp.Title, reason);
            return null;
        }
    }
}
