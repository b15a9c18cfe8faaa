using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>The empty strip, shown while the player waits for a rival.</summary>
internal static class DuelPlace
{
    private const float Start = 52;

    [Address(SceneLoader.DuelSceneName)]
    private static SceneObject[] Build()
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        var scene = AdditiveScene.Of(WorldScenes.Strip(camera));
        WorldScenes.LookDownTheStrip(camera, Start);
        return scene;
    }
}
