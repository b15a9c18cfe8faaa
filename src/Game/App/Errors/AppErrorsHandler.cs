using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Tells the player what has gone wrong and what he can do. One message is enough for any number of errors.</summary>
internal sealed class AppErrorsHandler : Component, IErrorHandler
{
    public const string NetworkNotAvailable = "Network not available";

    private bool _isTelling, _isRestarting;

    private static bool IsLocal => AppEnvironment.IsLocal(AppConfig.Environment);

    /// <summary>A race on this device is driven to its end first; then its scene may stay on, behind the list of races.</summary>
    private static bool IsTimeToTell => !Scenes.IsLoading && (DragRace.Current is not { IsOnline: false } race || !race.Enabled && !Preloader.Exist());

    /// <summary>What only a back end elsewhere can cause.</summary>
    private static bool IsOfConnection(Exception error) => !IsLocal || error is HttpRequestException or TimeoutException || error.Message == NetworkNotAvailable;

    /// <summary>One for the whole run.</summary>
    public static void Create()
    {
        if (Scenes.Find<AppErrorsHandler>() is null) Scenes.Kept.Add(new SceneObject("errors") { new AppErrorsHandler() });
    }

    /// <summary>For errors of this game, on its own thread. What happens elsewhere comes through <see cref="ErrorHandleAgent"/>.</summary>
    public static void Report(Exception exception)
    {
        if (Scenes.Find<AppErrorsHandler>() is { } handler) handler.Error(exception);
        else ErrorHandleAgent.Error(exception);
    }

    public void Error(Exception exception)
    {
        Log.Error(exception);
        TellPlayer(exception);
    }

    internal void TellPlayer(Exception exception)
    {
        if (exception.Message == SessionErrors.LowClientVersion) MinVersionScreen.Open().Forget();
        else if (exception.Message == SessionErrors.AnotherSession) Tell(() => ErrorPopup.Open(Icon.Info, "lbl_session_title", "lbl_log_in_another_device", Restart, "lbl_play_here_btn")).Forget();
        else if (!_isTelling && !_isRestarting && !Screens.IsInStack<ErrorPopup>()) Tell(() => Ask(exception)).Forget();
    }

    protected override void OnWake() => ErrorHandleAgent.RegisterHandler(this);
    protected override void OnDestroy() => ErrorHandleAgent.RemoveHandler(this);

    private async Task Tell(Func<Task> message)
    {
        _isTelling = true;
        try
        {
            await Wait.Until(static () => IsTimeToTell);
        }
        finally
        {
            _isTelling = false; // the player may answer before the popup has opened fully, and what comes then is news
        }
        await message();
    }

    /// <summary>In the game itself nothing can be disconnected: there the player hears what it was.</summary>
    private Task Ask(Exception error) => !IsOfConnection(error)
        ? ErrorPopup.Open(Icon.Info, "lbl_start_failed_title", Describe(error), Restart, "lbl_try_again_btn")
        : ErrorPopup.Open(Icon.NoConnection, "msg_connection_title", "lbl_connection_error_body", Restart, "lbl_try_again_btn");

    private static string Describe(Exception error)
    {
        // Against missing content there is something to do. Which file it is, the log says.
        List<string> texts = error is BalanceContentException ? ["lbl_start_install".Localize(), "lbl_start_failed".Localize()] : ["lbl_start_failed".Localize(), error.Message];
        if (AppLogPrinter.Path.Length > 0) texts.Add("lbl_start_log".Localize(AppLogPrinter.Path));
        return string.Join("\n\n", texts);
    }

    private void Restart()
    {
        if (!_isRestarting) OnReloadApp().Forget();
    }

    /// <summary>Begins anew, as after a start of the program.</summary>
    private async Task OnReloadApp()
    {
        _isRestarting = true;
        Exception? obstacle = null;
        try
        {
            if (!IsLocal && !Network.IsReachable) throw new ApplicationException(NetworkNotAvailable);
            await Services.Ways.CleanAsync();
            if (!Preloader.Exist())
            {
                // A purchase that still waits for its answer would stay, and let no other page come.
                Screens.CloseAll();
                await TransitionScreen.Show();
            }
            AdditiveScene.UnloadAll();
            // The title page is for somebody who is signed in, whoever answers there now.
            if (Services.IsInitialized) await Services.Server.ReInitialization();
            await SceneLoader.Load(SceneLoader.RestartAppScene, unloadScreens: true, autoCloseLoadingScreen: true);
            InternetReachabilityMonitor.ResetState();
        }
        catch (Exception e)
        {
            obstacle = e;
        }
        finally
        {
            _isRestarting = false;
        }
        if (obstacle is null) return;
        Log.Error(obstacle);
        await Ask(obstacle); // at once: behind the cover there may be nothing left that could lift it
    }
}
