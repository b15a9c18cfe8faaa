using QVX.Customizer;
using Vantra;

namespace QVX.Render;

/// <summary>What a race needs from its scene: the main camera, the setter for the cars' lights, and the intro.</summary>
public sealed class RaceEnvironment : Component
{
    [Authored] public required Camera MainCamera { get; init; }
    [Authored(Optional = true)] public CarLightsSetter? CarLightsSetter { get; set; }
    [Authored(Optional = true)] public CameraIntro? CameraIntro { get; set; }

    /// <summary>The fade on the main camera, if it has one.</summary>
    public ScreenFade? ScreenFade { get; private set; }

    /// <summary>Plays the intro and then calls back. Without an intro in the scene, it calls back at once.</summary>
    public void PlayIntro(Action? onCompleted)
    {
        if (CameraIntro.Exists()) CameraIntro.Play(onCompleted);
        else onCompleted?.Invoke();
    }

    protected override void OnWake()
    {
        ScreenFade = MainCamera.Object?.Get<ScreenFade>();
        CameraIntro?.Object.SetActive(false);
    }
}
