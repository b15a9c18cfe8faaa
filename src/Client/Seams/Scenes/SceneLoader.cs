using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// The way from scene to scene, behind a screen that covers it. Each load ends: with false when it was replaced by another,
/// when the scene is missing or cannot be built. The old scene then stays.
/// </summary>
public static class SceneLoader
{
    public const string WorkshopSceneName = "Garage", ClubWorkshopSceneName = "ClubWorkshop", DealerSceneName = "CarShop";
    public const string UnlockSceneName = "CarUnlock", HomeSceneName = "HomeScreen", CreateCarIconsSceneName = "CreateCarIcons", DuelSceneName = "Duel";
    public const string FirstSceneName = "Start", RestartAppScene = "RestartApp";

    /// <summary>They stand side by side, and one of them is seen. All others replace what there is.</summary>
    public static IReadOnlyList<string> AdditiveScenes { get; } =
        [WorkshopSceneName, DealerSceneName, UnlockSceneName, HomeSceneName, ClubWorkshopSceneName, CreateCarIconsSceneName, DuelSceneName];

    public static bool IsFirstScene => SceneExtensions.CurrentSceneName == FirstSceneName;

    /// <summary>What the first scene does when it is there already.</summary>
    public static Func<Task> RunGame
    {
        get => State.RunGame;
        set => State.RunGame = value;
    }

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public SceneLoad? Running { get; set; }

        /// <summary>The work for the last one, which may go on although another was asked for.</summary>
        public Task Work { get; set; } = Task.CompletedTask;
        public string Broken { get; set; } = "";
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

    /// <param name="unloadScreens">Those of the old scene go, except the one that covers the way.</param>
    /// <param name="autoCloseLoadingScreen">Without it the new scene closes the cover when it can be seen.</param>
    public static Task<bool> Load(string sceneName, bool unloadScreens, bool autoCloseLoadingScreen)
    {
        var state = State;
        var next = state.Running is { IsOver: false } running ? running : null;
        if (next?.Scene == sceneName) return next.Task;
        // Where another of them is on its way, the one that is still seen has to be asked for like any other.
        if (sceneName == AdditiveScene.ActiveScene && !(next is not null && AdditiveScenes.Contains(next.Scene))) return Task.FromResult(true);
        // Asked first: nothing is covered, hidden or thrown away for a scene that cannot come.
        if (sceneName == state.Broken || !LoadingSceneManager.CanLoad(sceneName))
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

    /// <summary>Into a race, also the same one again. It lifts the cover itself when its cars stand.</summary>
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
        // A page that would not give way goes all the same, or it would stand there alone, without a way back. A message stays until it is answered.
        var isRefused = !Preloader.Exist() && Screens.CurrentScreen is { Options.OpenAsPopup: false };
        Screens.UnloadAllScreens(excludeCurrent: !isRefused);
        if (isRefused) await TransitionScreen.Show();
    }

    private static async Task Run(SceneLoad load, Task before, bool unloadScreens, bool closesCover)
    {
        // What was replaced still comes: afterwards it would stand in the place of this one.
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
            if (closesCover && !load.IsOver) await LoadingScreen.WhenRead();
        }
        finally
        {
            // One that was replaced, by the new scene itself perhaps, leaves the cover to its successor.
            if (!load.IsOver)
            {
                State.Broken = isLoaded ? "" : load.Scene;
                if (closesCover || !isLoaded) Preloader.Close();
                load.End(isLoaded);
            }
        }
    }
}
