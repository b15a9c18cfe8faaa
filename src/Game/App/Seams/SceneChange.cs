using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Goes from scene to scene behind the loading screen.</summary>
internal static class SceneChange
{
    /// <summary>The new scene finds no screen but this one, and closes it when it can be seen.</summary>
    public static async Task To(string scene)
    {
        if (Scenes.IsLoading || Screens.CurrentScreen is LoadingScreen) return;
        await LoadingScreen.Open();
        Screens.UnloadAllScreens(excludeCurrent: true);
        if (!await Scenes.LoadAsync(scene)) Screens.CloseAll();
    }
}
