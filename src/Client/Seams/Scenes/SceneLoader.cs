using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// Changes scenes behind a loading screen. Each load completes, with false when another load replaced it or when the scene is
/// missing or cannot be built. The old scene then stays.
/// </summary>
public static class SceneLoader
{
    public const string WorkshopSceneName = "Garage", ClubWorkshopSceneName = "ClubWorkshop", DealerSceneName = "CarShop";
    public const string UnlockSceneName = "CarUnlock", HomeSceneName = "HomeScreen", CreateCarIconsSceneName = "CreateCarIcons", DuelSceneName = "Duel";
    public const string FirstSceneName = "Start", RestartAppScene = "RestartApp";

    /// <summary>Scenes that stay loaded side by side, with one of them shown. Loading any other scene replaces all that are loaded.</summary>
    public static IReadOnlyList<string> AdditiveScenes { get; } =
        [WorkshopSceneName, DealerSceneName, UnlockSceneName, HomeSceneName, ClubWorkshopSceneName, CreateCarIconsSceneName, DuelSceneName];

    /// <summary>How long the loading screen waits for what a scene loads in the background. A car that cannot be built must not keep the player here.</summary>
    private static readonly TimeSpan LongestCover = TimeSpan.FromSeconds(15);

    public static bool IsFirstScene => SceneExtensions.CurrentSceneName == FirstSceneName;

    /// <summary>Starts the game when the first scene is already loaded.</summary>
    public static Func<Task> RunGame
    {
        get => State.RunGame;
        set => State.RunGame = value;
    }

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public SceneLoad? Running { get; set; }

        /// <summary>The work of the latest load, which may still run after another load has replaced it.</summary>
        public Task Work { get; set; } = Task.CompletedTask;
        public string FailedScene { get; set; } = "";
        public Func<Task> RunGame { get; set; } = static () => Task.CompletedTask;
    }

    private sealed class SceneLoad(string scene)
    {
        private readonly TaskCompletionSource<bool> _done = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public string Scene => scene;
        public Task<bool> Task => _done.Task;
        public bool IsOver => _done.Task.IsCompleted;
        public void End(bool isLoaded) => _done.TrySetResult(isLoaded);
    }

    public static Task LoadFirstScene() =>
        IsFirstScene ? RunGame() : Load(FirstSceneName, unloadScreens: true, autoCloseLoadingScreen: true);

    /// <param name="unloadScreens">Whether to close the old scene's screens, except the one that covers the change.</param>
    /// <param name="autoCloseLoadingScreen">Whether to close the loading screen at the end. Otherwise the new scene closes it once it is ready.</param>
    public static Task<bool> Load(string sceneName, bool unloadScreens, bool autoCloseLoadingScreen)
    {
        var state = State;
        var next = state.Running is { IsOver: false } running ? running : null;
        if (next?.Scene == sceneName) return next.Task;
        // While another additive scene is loading, the one that is still shown must be requested like any other.
        if (sceneName == AdditiveScene.ActiveScene && !(next is not null && AdditiveScenes.Contains(next.Scene))) return Task.FromResult(true);
        // Checked first, so that nothing is covered, hidden or closed for a scene that cannot be loaded.
        if (sceneName == state.FailedScene || !LoadingSceneManager.CanLoad(sceneName))
        {
            if (autoCloseLoadingScreen) Preloader.Close();
            return Task.FromResult(false);
        }
        state.Running?.End(false);
        var load = state.Running = new(sceneName);
        state.Work = Run(load, state.Work, unloadScreens, autoCloseLoadingScreen);
        state.Work.Forget();
        return load.Task;
    }

    /// <summary>Loads a race scene, also the same one again. The scene closes the loading screen itself once its cars are in place.</summary>
    public static async Task<bool> LoadRace(string sceneName)
    {
        if (Screens.CurrentScreen is LoadingScreen) return false; // pressed twice
        await LoadingScreen.Open();
        LoadingSceneManager.ResetLoadedScene();
        return await Load(sceneName, unloadScreens: true, autoCloseLoadingScreen: false);
    }

    /// <summary>Covers the game, unless it is covered already.</summary>
    public static async Task OpenLoadingScreen(bool unloadScreens)
    {
        if (!Preloader.Exist()) await TransitionScreen.Show();
        if (!unloadScreens) return;
        // A page that refuses to close is closed all the same; otherwise it would be left without a back stack. A message stays until it is answered.
        var isRefused = !Preloader.Exist() && Screens.CurrentScreen is { Options.OpenAsPopup: false };
        Screens.UnloadAllScreens(excludeCurrent: !isRefused);
        if (isRefused) await TransitionScreen.Show();
    }

    private static async Task Run(SceneLoad load, Task before, bool unloadScreens, bool closesCover)
    {
        // The replaced load still finishes; if it did so later, it would take the place of this one.
        if (!before.IsCompleted) await Wait.Until(() => before.IsCompleted);
        if (load.IsOver) return;
        var isLoaded = false;
        try
        {
            await OpenLoadingScreen(unloadScreens);
            if (load.IsOver) return;
            isLoaded = AdditiveScenes.Contains(load.Scene)
                ? await AdditiveScene.Load(load.Scene)
                : await LoadingSceneManager.Load(load.Scene, additive: false);
            var (clock, begun) = (GameLoop.Current.Time, GameLoop.Current.Time.GetTimestamp());
            while (closesCover && !load.IsOver && !AdditiveScene.IsComplete && clock.GetElapsedTime(begun) < LongestCover) await Frame.Next();
            if (closesCover && !load.IsOver) await LoadingScreen.WaitForReadingTime();
        }
        finally
        {
            // A load that was replaced, possibly by the new scene itself, leaves the loading screen to its successor.
            if (!load.IsOver)
            {
                State.FailedScene = isLoaded ? "" : load.Scene;
                if (closesCover || !isLoaded) Preloader.Close();
                load.End(isLoaded);
            }
        }
    }
}
