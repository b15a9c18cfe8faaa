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
        Screens.Changed += LiftCover;
    }

    /// <summary>While a screen waits for its scene, the cover stays; the scene's load lifts it then.</summary>
    private static void LiftCover()
    {
        if (Screens.CurrentScreen is not { Options.OpenAsPopup: false } top || top is SplashScreen or TransitionScreen or LoadingScreen) return;
        if (top.Options.AdditiveScene.Length == 0 || top.Options.AdditiveScene == AdditiveScene.ActiveScene) Preloader.Close();
    }
}
