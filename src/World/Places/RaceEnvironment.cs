using QVX.Customizer;
using Vantra;

namespace QVX.Render;

/// <summary>What a race finds in its scene: the camera, the cars' lamps, the opening.</summary>
public sealed class RaceEnvironment : Component
{
    [Authored] public required Camera MainCamera { get; init; }
    [Authored(Optional = true)] public CarLightsSetter? CarLightsSetter { get; set; }
    [Authored(Optional = true)] public CameraIntro? CameraIntro { get; set; }

    /// <summary>Of the main camera, if it has one.</summary>
    public ScreenFade? ScreenFade { get; private set; }

    /// <summary>Calls back at once in a scene without an opening.</summary>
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
