using Vantra;

namespace QVX.Render;

/// <summary>All views of the garage's camera, by the names that screens use.</summary>
public static class GarageViews
{
    private static readonly Dictionary<string, GarageView> ByName = new()
    {
        // Rooms
        ["None"] = new(40, 6, 10.3f, 27) { ScreenX = 990 },
        ["ClubGarage"] = new(130, 6, 10.3f, 27),
        ["DealerInfo"] = new(60, 4, 9.4f, 27) { ScreenX = 1104 },
        ["Upgrade"] = new(90, 3, 14.2f, 24) { AimAhead = -.15f, ScreenY = 520 },
        ["Tuning"] = new(90, 3, 14.2f, 24) { AimAhead = -.15f, ScreenY = 520 },
        ["Main"] = new(20, 2, 8.2f, 27) { ScreenX = 1062, DepthOfField = (10.8f, 17) },
        ["StartRace"] = new(24, 2, 9.7f, 27) { ScreenX = 503 },
        ["NewCar"] = new(-32, 3, 9.9f, 27) { ScreenX = 1366, DepthOfField = (12.8f, 24) },
        ["NewCarComes"] = new(-60, 3, 9.9f, 27) { ScreenX = 1366, DepthOfField = (12.8f, 24) },
        ["Settings"] = new(30, 6, 11.4f, 27) { ScreenX = 1420 },

        // The part that the workshop changes appears in the free middle of its screen.
        ["BodyKits"] = new(36, 11, 10.3f, 27) { ScreenY = 520 },
        ["Rims"] = new(60, 4, 8, 24) { AimUp = .5f, AimAhead = .75f },
        ["StockPaint"] = new(46, 8, 11.4f, 26) { ScreenY = 510 },
        ["CustomPaint"] = new(46, 8, 11.4f, 26) { ScreenY = 510 },
        ["UnderglowLight"] = new(50, 11, 11.6f, 26) { AimUp = .5f },
        ["Smoke"] = new(126, 5, 13, 26) { AimUp = .8f, AimAhead = -.9f, ScreenY = 560 },
        ["FrontBumper"] = new(26, 4, 7, 24) { AimUp = .5f, AimAhead = 1.7f, ScreenY = 500 },
        ["RearBumper"] = new(152, 7, 7, 24) { AimUp = .55f, AimAhead = -1.8f, ScreenY = 500 },
        ["Hood"] = new(30, 20, 7.5f, 24) { AimUp = .8f, AimAhead = 1.2f, ScreenY = 500 },
        ["Top"] = new(58, 22, 9, 24) { AimUp = 1, AimAhead = -.3f, ScreenY = 500 },
        ["Doors"] = new(78, 5, 9, 24) { AimUp = .65f, ScreenY = 500 },
        ["Skirt"] = new(62, 6, 8.5f, 24) { AimUp = .4f, AimAhead = .1f, ScreenY = 520 },
        ["Spoiler"] = new(151, 12, 7.8f, 24) { AimUp = .95f, AimAhead = -2.05f, ScreenY = 480 },
        ["Tier"] = new(40, 10, 10.3f, 27) { ScreenY = 520 },
        ["FrontWheels"] = new(54, 3, 6, 24) { AimUp = .45f, AimAhead = 1.2f, ScreenY = 500 },
        ["RearWheels"] = new(126, 3, 6, 24) { AimUp = .45f, AimAhead = -1.2f, ScreenY = 500 },
    };

    public static IReadOnlyCollection<string> Names => ByName.Keys;

    /// <summary>Returns a view by its name, or null.</summary>
    public static GarageView? Find(string name) => ByName.GetValueOrDefault(name);

    /// <summary>Creates a rig that shows a view with a camera and lets screens select others.</summary>
    /// <param name="body">World bounds of a typical car where it will stand; null for the middle of the garage.</param>
    /// <param name="heading">Degrees by which that car is turned: 90 on the strip.</param>
    /// <param name="rigName">Name by which screens find the rig; each scene has its own.</param>
    public static SceneObject Rig(Camera camera, string name, Box? body = null, float heading = 0, string rigName = "rig")
    {
        var mover = new GarageCameraMover { MainCamera = camera };
        var setter = new FreeLookAxisPresetSetter { Mover = mover, Heading = heading };
        if (body is { } place) setter.Body = place;
        setter.SetValue(name);
        mover.InstantDesired();
        var rig = new SceneObject(rigName) { mover, setter };
        if (Find(name)?.DepthOfField is { } soft) rig.Add(new DepthOfFieldEffect { StartDistance = soft.Start, StopDistance = soft.Stop });
        return rig;
    }
}
