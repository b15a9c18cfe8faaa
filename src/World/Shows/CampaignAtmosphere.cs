using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Time of day and weather in which a campaign class races. Applied after its scene was created, because the strip starts with its
/// defaults.
/// </summary>
/// <param name="Left">Colour of the haze at the left of the street.</param>
/// <param name="Right">Colour of the haze at the right of the street.</param>
/// <param name="Fog">Density of the haze, per metre.</param>
/// <param name="Dryness">0 after rain, 1 dry.</param>
internal sealed record CampaignAtmosphere(Color Left, Color Right, float Fog = .0042f, float Dryness = 0, bool IsDay = false)
{
    /// <summary>The strip's default: after rain, with the city's lights in the haze.</summary>
    public static readonly CampaignAtmosphere WetNight = new(new(.042f, .023f, .133f), new(.195f, .025f, .138f));

    public static readonly CampaignAtmosphere Evening = new(WetNight.Left, WetNight.Right, Dryness: 1, IsDay: true);

    /// <summary>Sodium lamps over the harbour, and the sea's haze.</summary>
    public static readonly CampaignAtmosphere DryNight = new(new(.010f, .105f, .150f), new(.34f, .130f, .020f), Fog: .0062f, Dryness: 1);

    /// <summary>Low clouds that make the day as blue as dusk.</summary>
    public static readonly CampaignAtmosphere RainyDay = new(new(.34f, .56f, .86f), new(.42f, .60f, .80f), Fog: .0105f);

    public static readonly CampaignAtmosphere BeforeMidnight = new(new(.150f, .004f, .040f), new(.38f, .004f, .050f), Fog: .0050f);

    public void Apply(SceneObject strip)
    {
        Graphics.SetKeyword("DAYLIGHT", IsDay);
        Graphics.Globals.Set("TopColor", Left);
        Graphics.Globals.Set("BottomColor", Right);
        Graphics.Globals.Set("FogParams", new Vector4(0, Fog, .55f, 1));
        strip.Get<LocationShaderSettings>()!.Dryness = Dryness;
    }
}
