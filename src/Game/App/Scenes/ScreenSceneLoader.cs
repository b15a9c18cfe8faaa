using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Connects screens and scenes: each screen loads the scene that belongs behind it, and removes the loading cover.</summary>
internal static class ScreenSceneLoader
{
    [BeforeFirstWake]
    private static void ConnectScreens()
    {
        Screens.LoadAdditiveScene = static scene => SceneLoader.Load(scene, unloadScreens: false, autoCloseLoadingScreen: true);
        Screens.IsSceneShown = static scene => scene == AdditiveScene.ActiveScene;
        Screens.Changed += static () => RemoveCover().Forget();
    }

    /// <summary>Removes the loading cover. If the screen still waits for its scene, the cover stays until that is loaded.</summary>
    private static async Task RemoveCover()
    {
        if (Screens.CurrentScreen is not { Options.OpenAsPopup: false } top || IsCover(top)) return;
        if (top.Options.AdditiveScene.Length > 0 && top.Options.AdditiveScene != AdditiveScene.ActiveScene) return;
        // Until the screen has loaded its pictures, the finished race would be visible behind it.
        while (!top.IsActive && Screens.Stack.Contains(top)) await Frame.Next();
        if (Screens.Stack.Contains(top) && !IsCover(Screens.CurrentScreen)) Preloader.Close();
    }

    private static bool IsCover(BaseScreen? screen) => screen is SplashScreen or TransitionScreen or LoadingScreen;
}
