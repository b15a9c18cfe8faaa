using Vantra;

namespace QVX.Render;

/// <summary>Tells all shaders what they must know about a location. Several locations may be loaded side by side; the visible one counts.</summary>
internal sealed class LocationShaderSettings : Component
{
    [Authored] public bool IsIndoors { get; init; }
    [Authored] public bool IsDay { get; set; }

    /// <summary>0 after rain, 1 dry.</summary>
    [Authored] public float Dryness { get; set; }
    [Authored] public TimeOfDay Hour { get; init; }

    protected override void OnEnable()
    {
        Graphics.SetKeyword("INDOORS", IsIndoors);
        Graphics.SetKeyword("DAYLIGHT", IsDay);
        Graphics.Globals.Set("_Dryness", Dryness);
        TimeOfDayLight.Of(Hour).SetSky();
    }
}
