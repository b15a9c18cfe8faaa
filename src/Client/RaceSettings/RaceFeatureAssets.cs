using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>The race features as the game ships them.</summary>
internal static class RaceFeatureAssets
{
    [Address("RaceFeatureSettings")]
    private static RaceFeatureSettings Settings => new()
    {
        // Match the durations of the phases of a race on the device.
        BurnoutDurationSec = 10,
        MoveCarsToStartDurationSec = 5,
        MoveToStartPresets =
        [
            new()
            {
                // Creeps off the rubber, rolls, and comes to rest on the line in two short steps.
                MoveToStartCurve = new(new CurveKey(0, 0), new CurveKey(.62f, .86f, .9f, .9f), new CurveKey(.78f, .93f), new CurveKey(1, 1)),
                TiltToStartCurve = Curve.Linear((0, 0), (.08f, -.5f), (.3f, -.1f), (.6f, .1f), (.72f, .8f), (.82f, 0), (.94f, .35f), (1, 0)),
                MaxMoveTiltAngle = 1,
            },
        ],
        BurnoutPresets = [new(), .. Vyro.BurnoutPresets.All],
    };
}
