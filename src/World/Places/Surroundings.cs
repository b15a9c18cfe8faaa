using Vantra;

namespace QVX.Render;

/// <summary>
/// In a place: what all shaders must know of it. Several places may be loaded side by side; the one that is seen counts.
/// </summary>
internal sealed class Surroundings : Component
{
    [Authored] public bool IsIndoors { get; init; }
    [Authored] public bool IsDay { get; set; }
    [Authored] public StripHour Hour { get; init; }

    protected override void OnEnable()
    {
        Graphics.SetKeyword("INDOORS", IsIndoors);
        Graphics.SetKeyword("DAYLIGHT", IsDay);
        HourLight.Of(Hour).SetSky();
    }
}
