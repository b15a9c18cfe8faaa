using Vantra;

namespace QVX.Render;

/// <summary>Tells all shaders what they must know about a location. Several locations may be loaded side by side; the visible one counts.</summary>
internal sealed class LocationShaderSettings : Component
{
    [Authored] public bool IsIndoors { get; init; }
    [Authored] public bool IsDay { get; set; }
    [Authored] public TimeOfDay Hour { get; init; }

    protected override void OnEnable()
    {
        Graphics.SetKeyword("INDOORS", IsIndoors);
        Graphics.SetKeyword("DAYLIGHT", IsDay);
        TimeOfDayLight.Of(Hour).SetSky();
    }
}
