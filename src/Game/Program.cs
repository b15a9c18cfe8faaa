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
    /// <c>--profile NAME</c> plays as another player, with a data folder of its own. The desktop passes links of the game. Developers can
    /// name another scene to start with, and <c>--debug</c> makes the log and the cheats available.
    /// </param>
    private static int Main(string[] arguments)
    {
        LoadingMeter.StartWatch("First picture");
        LoadingMeter.StartWatch("Window");
        if (StartOptions.Read(arguments, FirstScene) is not { } options) return 2;
        if (TryForward(options.Link)) return 0;
        AppData.Open(options.DataFolder);
        using var data = TryLockData();
        if (data is null && TryForward(options.Link)) return 0; // the other game has only just started
        if (data is null) AppData.UseTemporary(); // the other game keeps the player's data
        else AppLogPrinter.InitializeRuntime(AppData.Folder);
        Log.Info($"{GameApp.Title} {AppInfo.Version}, {RuntimeInformation.OSDescription}, {Environment.ProcessorCount} cores, {Device.MemoryMegabytes} MB");

        var still = options.Scene == FirstScene ? GameHost.ReadSplash(SplashScreen.BackgroundAddress) : Task.FromResult<SKBitmap?>(null);
        // Opening a window takes the driver a while; work that needs no window runs meanwhile.
        EmbeddedBackEnd.Begin(AppData.Folder);
        StripWorld.Prepare();
        var registered = Task.Run(GameApp.Register);
        using var host = Open(still);
        if (host is null) return 1;
        using var links = data is null ? null : new LinkForwarder(AppData.Folder, link => host.Loop.Post(() => Input.Feed(new(InputKind.LinkOpened) { Text = link })));
        _ = Task.Run(LinkScheme.Register);
        LoadingMeter.StopWatch("Window");
        if (OperatingSystem.IsLinux()) ShowIcon(host);
        Log.Info($"Graphics: {Device.GraphicsName}, {Graphics.ScreenSize.Width} x {Graphics.ScreenSize.Height}");
        registered.GetAwaiter().GetResult();
        Services.Settings.Apply();
        if (Device.DrawsInSoftware) UseLowQuality();
        else
        {
            DependencyInjector.Resolve<GPUQualitySettings>().DetectQualitySettings();
            AdaptiveQuality.Start();
        }
        (StartScene.IsOpenAlready, StartScene.LaunchLink) = (data is null, options.Link);
        if (options.IsDebugged) Tools.DevelopmentTools.Begin();
        if (!Scenes.Load(options.Scene)) return 1;
        if (data is not null && AppData.IsTemporary) StartNotices.Add("lbl_notice_temporary");
        OpenSound().Forget();
        host.Run();
        EmbeddedBackEnd.End();
        return 0;
    }

    /// <summary>Hands the link to a game that is already running. False without a link, or if no game accepted it.</summary>
    private static bool TryForward(string link) =>
        link.Length > 0 && LinkForwarder.Forward(link, Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData));

    /// <returns>Null while another game holds the lock.</returns>
    private static IDisposable? TryLockData()
    {
        try
        {
            return DataLock.TryAcquire(AppData.Folder);
        }
        catch (UnauthorizedAccessException)
        {
            AppData.UseTemporary(); // an earlier run under another user account left files that this one cannot open
            return DataLock.TryAcquire(AppData.Folder);
        }
    }

    /// <summary>Opens the sound device after the first picture, because it can take a while to answer.</summary>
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

    /// <summary>Uses low quality on machines without a graphics card, unless the player has chosen a level.</summary>
    private static void UseLowQuality()
    {
        if (!Quality.Settings.IsQualityLevelSetByPlayer) Quality.Settings.QualityLevel = QualityLevel.Low;
    }

    private static GameHost? Open(Task<SKBitmap?> still)
    {
        try
        {
            // Without a graphics card the window is smaller, so that races stay playable.
            return new(GameApp.Title, 1600, 900, slow: (800, 450), opened: host =>
            {
                using var picture = still.GetAwaiter().GetResult();
                if (picture is not null) host.ShowSplash(picture);
                LoadingMeter.StopWatch("First picture");
            });
        }
        catch (Exception e) when (e is InvalidOperationException or DllNotFoundException)
        {
            var reason = $"The game cannot open its window ({e.Message}). It needs a display with OpenGL 4.1.";
            Log.Error(reason);
            if (e is InvalidOperationException) NativeWindow.ShowError(GameApp.Title, reason);
            return null;
        }
    }
}
