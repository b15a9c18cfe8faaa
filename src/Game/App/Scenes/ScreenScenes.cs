using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Joins screens and scenes: a screen brings the scene that belongs behind it, and lifts what covered the way there.</summary>
internal static class ScreenScenes
{
    [BeforeFirstWake]
    private static void Join()
    {
        Screens.LoadAdditiveScene = static scene => SceneLoader.Load(scene, unloadScreens: false, autoCloseLoadingScreen: true);
        Screens.IsSceneSeen = static scene => scene == AdditiveScene.ActiveScene;
        Screens.Changed += static () => LiftCover().Forget();
    }

    /// <summary>While a screen waits for its scene, the cover stays; the scene's load lifts it then.</summary>
    private static async Task LiftCover()
    {
        if (Screens.CurrentScreen is not { Options.OpenAsPopup: false } top || IsCover(top)) return;
        if (top.Options.AdditiveScene.Length > 0 && top.Options.AdditiveScene != AdditiveScene.ActiveScene) return;
        // Without its cover, a page that still waits for its pictures would show the race that is over.
        while (!top.IsActive && Screens.Stack.Contains(top)) await Frame.Next();
        if (Screens.Stack.Contains(top) && !IsCover(Screens.CurrentScreen)) Preloader.Close();
    }

    private static bool IsCover(BaseScreen? screen) => screen is SplashScreen or TransitionScreen or LoadingScreen;
}
