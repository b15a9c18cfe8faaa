using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Tells the player what went wrong and what they can do. Several errors at once open only one message.</summary>
internal sealed class AppErrorsHandler : Component, IErrorHandler
{
    public const string NetworkNotAvailable = "Network not available";

    /// <summary>After which an error no longer waits for the betting of a duel: on a dead connection, its page could not be left.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    /// <summary>A working connection is never silent for longer: the back end answers each request for events within a second.</summary>
    private static readonly TimeSpan UsualSilence = TimeSpan.FromSeconds(5);

    private bool _isWaitingToShow, _isAnswered, _isRestarting;

    private static bool IsLocal => AppEnvironment.IsLocal(AppConfig.Environment);

    /// <summary>A race on this device is driven to its end first; then its scene may stay on, behind the list of races.</summary>
    private static bool CanShowNow => !Scenes.IsLoading && !(Services.Races.IsStarting && Screens.IsInStack<LoadingScreen>()) && (DragRace.Current is not { IsOnline: false } race || !race.Enabled && !Preloader.Exist());

    /// <summary>Whether a duel may go on after an error. The message leads away from it, which costs the stake. Its race notices a dead connection itself.</summary>
    private static bool IsInDuel => RaceEvents.IsDuelPending ? Services.User.Server?.Silence < LongestSilence : IsInDuelRace;

    private static bool IsInDuelRace => DragRace.Current is { IsOnline: true, Enabled: true };

    /// <summary>Whether to report a connection error, also one that has caused another. With a remote back end, that is every error.</summary>
    private static bool IsConnectionError(Exception error) => !IsLocal || error is HttpRequestException or TimeoutException || error.Message == NetworkNotAvailable
        || error.InnerException is { } cause && IsConnectionError(cause);

    /// <summary>Creates the handler, once per run.</summary>
    public static void Create()
    {
        if (Scenes.Find<AppErrorsHandler>() is null) Scenes.Persistent.Add(new SceneObject("errors") { new AppErrorsHandler() });
    }

    /// <summary>Reports an error from the game's own thread. Errors elsewhere arrive through <see cref="ErrorHandleAgent"/>.</summary>
    public static void Report(Exception exception)
    {
        if (Scenes.Find<AppErrorsHandler>() is { } handler) handler.Error(exception);
        else ErrorHandleAgent.Error(exception);
    }

    /// <summary>Waits until the player has answered a message about an error, and the restart that it offers is over.</summary>
    public static Wait AwaitAnswer() => Wait.Until(static () =>
        !Screens.IsInStack<ErrorPopup>() && Scenes.Find<AppErrorsHandler>() is not ({ _isWaitingToShow: true } or { _isRestarting: true }) && SceneLoader.IsFirstScene);

    public void Error(Exception exception)
    {
        Log.Error(exception);
        ShowToPlayer(exception);
    }

    internal void ShowToPlayer(Exception exception)
    {
        if (exception.Message == SessionErrors.LowClientVersion)
        {
            if (!_isRestarting) MinVersionScreen.Open().Forget(); // the restart would close it, and opens it itself
        }
        else if (exception.Message == SessionErrors.AnotherSession) ShowWhenPossible(() => ErrorPopup.Open(Icon.Info, "lbl_session_title", "lbl_log_in_another_device", Restart, "lbl_play_here_btn")).Forget();
        else if (!_isWaitingToShow && !_isRestarting && !Screens.IsInStack<ErrorPopup>()) ShowWhenPossible(() => ShowError(exception), waitsForDuel: true, IsConnectionError(exception)).Forget();
    }

    protected override void OnWake() => ErrorHandleAgent.RegisterHandler(this);
    protected override void OnDestroy() => ErrorHandleAgent.RemoveHandler(this);

    /// <summary>Shows a message until it is answered: a scene that was loading when it opened closes all pages.</summary>
    /// <param name="isAboutConnection">Whether the message is outdated once a duel has gone on to its race and the connection works again.</param>
    private async Task ShowWhenPossible(Func<Task> message, bool waitsForDuel = false, bool isAboutConnection = false)
    {
        var hasRaced = false;
        do
        {
            _isWaitingToShow = true;
            try
            {
                await Wait.Until(() =>
                {
                    hasRaced |= IsInDuelRace;
                    return waitsForDuel && _isRestarting || CanShowNow && !(waitsForDuel && IsInDuel);
                });
            }
            finally
            {
                _isWaitingToShow = false; // the player may answer before the popup has fully opened, and an error after that must be shown again
            }
            if (waitsForDuel && (_isRestarting || Screens.IsInStack<ErrorPopup>())) return; // another message already leads to the restart
            if (isAboutConnection && hasRaced && Services.User.Server?.Silence < UsualSilence) return;
            _isAnswered = false;
            await message();
            while (Screens.IsInStack<ErrorPopup>()) await Frame.Next();
        }
        while (!_isAnswered);
    }

    /// <summary>With the local back end there is no connection to lose, so the popup says what happened.</summary>
    private Task ShowError(Exception error) => !IsConnectionError(error)
        ? ErrorPopup.Open(Icon.Info, "lbl_start_failed_title", Describe(error), Restart, "lbl_try_again_btn")
        : ErrorPopup.Open(Icon.NoConnection, "msg_connection_title", "lbl_connection_error_body", Restart, "lbl_try_again_btn");

    private static string Describe(Exception error)
    {
        // Missing content can be repaired by installing the game again. The log says which file it is.
        List<string> texts = error is BalanceContentException ? ["lbl_start_install".Localize(), "lbl_start_failed".Localize()] : ["lbl_start_failed".Localize(), error.Message];
        if (AppLogPrinter.Path.Length > 0) texts.Add("lbl_start_log".Localize(AppLogPrinter.Path));
        return string.Join("\n\n", texts);
    }

    private void Restart()
    {
        _isAnswered = true;
        if (!_isRestarting) OnReloadApp().Forget();
    }

    /// <summary>Restarts the game without restarting the program.</summary>
    private async Task OnReloadApp()
    {
        _isRestarting = true;
        Exception? failure = null;
        try
        {
            if (!IsLocal && !Network.IsReachable) throw new ApplicationException(NetworkNotAvailable);
            await Services.Navigator.CleanAsync();
            if (!Preloader.Exist())
            {
                // Otherwise a page with a pending purchase would stay open and block every other page.
                Screens.CloseAll();
                await TransitionScreen.Show();
            }
            AdditiveScene.UnloadAll();
            // The title page needs a signed-in player, even if another back end answers now.
            if (Services.IsInitialized) await Services.Server.ReInitialization();
            await SceneLoader.Load(SceneLoader.RestartAppScene, unloadScreens: true, autoCloseLoadingScreen: true);
            InternetReachabilityMonitor.ResetState();
        }
        catch (Exception e)
        {
            failure = e;
        }
        finally
        {
            _isRestarting = false;
        }
        if (failure is null) return;
        Log.Error(failure);
        await ShowError(failure); // at once: there may be no page left that would remove the loading cover
    }
}
