using QVX.Render;
using Vantra;

namespace QVX.UI;

/// <summary>Moves the car out from behind the settings while they are open: what is changed there shows on it at once.</summary>
public sealed class SettingsCamera : Component
{
    private FreeLookAxisPresetSetter? _camera;

    protected override void OnEnable()
    {
        _camera = Scenes.FindAll<FreeLookAxisPresetSetter>().FirstOrDefault(static camera => camera.Object.Name == AdditiveScene.ActiveScene);
        _camera?.SetValue("Settings");
    }

    protected override void OnDisable()
    {
        if (_camera.Exists()) _camera.SetValue(_camera.Object.Name == SceneLoader.HomeSceneName ? "Main" : "None");
        _camera = null;
    }
}
