using System.Numerics;
using Vantra;
using static QVX.Render.Build;

namespace QVX.Render;

/// <summary>
/// The garage bay: the car looks along +z with its nose at <see cref="Nose"/>, the viewer stands at -x. Gates of light
/// span the bay behind the car, frosted panes glow in the far wall.
/// </summary>
public static class GarageWorld
{
    public const float Nose = 2.25f;

    private const float PaneWall = 7, EndWall = -14.2f, CabinetFront = EndWall + .95f;
    private static readonly Color Dark = new(.010f, .010f, .013f), Steel = new(.022f, .022f, .026f);
    private static readonly Color Violet = new(.45f, .03f, .9f), Pink = new(1, .02f, .30f);

    public static SceneObject Create()
    {
        Graphics.Globals.Set("_Noise", NoiseTexture.Shared);
        Graphics.Globals.Set("_Nose", Nose);
        return new("garage")
        {
            new LocationShaderSettings { IsIndoors = true },
            LocationLights.Create(),
            Floor(),
            Boxes("walls", [.. Walls(), .. Shutters(), .. Frames(), .. GateSteel(), .. Cabinets()]),
            Row("panes", Shapes.Panel, new("World/Pane"), Panes()),
            Tubes("gates", [.. Gates(), .. FootLights()]),
        };
    }

    private static SceneObject Floor()
    {
        var floor = new SceneObject("floor")
        {
            new MeshRenderer { Mesh = Shapes.Floor, Material = new("World/Floor") },
            new PlanarReflection { OffsetY = 0, InGarage = true },
            InvisibleRoad(),
        };
        floor.Transform.LocalPosition = new(-3, 0, 0);
        floor.Transform.LocalScale = new(11, 1, 16);
        return floor;
    }

    private static IEnumerable<Instance> Walls()
    {
        yield return Box(new(PaneWall + .2f, 3, 0), new(.15f, 3, 16), Dark);
        yield return Box(new(-3, 3, EndWall - .15f), new(11, 3, .15f), Dark);
    }

    /// <summary>Roller shutters behind the car. Their slats catch the light of the tube above them, so that the room does not end in black.</summary>
    private static IEnumerable<Instance> Shutters() =>
        from shutter in Enumerable.Range(0, 9)
        from slat in Enumerable.Range(0, 15)
        select Box(new(PaneWall - 1.15f - shutter * 2.3f, .17f + slat * .2f, EndWall + .02f), new(1.08f, .085f, .03f), Steel, glow: 3.2f * MathF.Exp(.32f * (slat - 14)));

    /// <summary>Twelve panes along the wall, three above one another.</summary>
    private static IEnumerable<Instance> Panes() =>
        from column in Enumerable.Range(0, 12)
        from row in Enumerable.Range(0, 3)
        select new Instance(new(PaneWall, .95f + .7f + row * 1.4f, -13.6f + 1.2f + column * 2.4f, 0), new(1.15f, .65f, 0, 0));

    private static IEnumerable<Instance> Frames() =>
        from column in Enumerable.Range(0, 13)
        select Box(new(PaneWall - .03f, 3.05f, -13.6f + column * 2.4f), new(.05f, 2.1f, .05f), Dark);

    /// <summary>Arches of light without the near leg, which would stand in front of the car. The two tubes overlap to fill the corner.</summary>
    private static IEnumerable<Instance> Gates() =>
        from gate in GatePlaces()
        from tube in (Instance[])
        [
            Tube(new(3.05f, -1, gate), new(3.05f, 3.195f, gate), .045f, StripPlan.TubeWhite, 7, halo: 1),
            Tube(new(3.095f, 3.15f, gate), new(-3.05f, 3.15f, gate), .045f, StripPlan.TubeWhite, 7, halo: 1),
        ]
        select tube;

    private static IEnumerable<Instance> GateSteel() =>
        from gate in GatePlaces()
        from part in (Instance[])
        [
            Box(new(3.17f, 1.6f, gate), new(.07f, 1.6f, .09f), Steel), Box(new(0, 3.27f, gate), new(3.2f, .07f, .09f), Steel),
        ]
        select part;

    private static IEnumerable<float> GatePlaces() => [Nose - 2.5f, Nose - 6, Nose - 9.5f];

    /// <summary>Thin tubes along the edges of the walls, which show where the room ends.</summary>
    private static IEnumerable<Instance> FootLights() =>
    [
        .. Enumerable.Range(0, 10).Select(i => Tube(new(PaneWall - .15f, .06f, 16 - i * 3), new(PaneWall - .15f, .06f, 13 - i * 3), .025f,
            Color.Lerp(Violet, Pink, i / 7f), 1.5f)),
        Tube(new(PaneWall - .15f, .06f, EndWall + .12f), new(-14, .06f, EndWall + .12f), .025f, Pink, 1.4f),
        Tube(new(-.5f, .06f, CabinetFront + .05f), new(-3.7f, .06f, CabinetFront + .05f), .025f, Pink, 1.4f),
        Tube(new(PaneWall - .15f, 3.2f, EndWall + .2f), new(-14, 3.2f, EndWall + .2f), .02f, StripPlan.TubeWhite, 1.2f),
    ];

    /// <summary>Cabinets whose drawers catch the light like the shutters.</summary>
    private static IEnumerable<Instance> Cabinets() =>
        from x in (float[])[-1.3f, -2.9f]
        from part in (Instance[])
        [
            Box(new(x, .55f, CabinetFront - .35f), new(.8f, .55f, .35f), Steel),
            .. Enumerable.Range(0, 4).Select(drawer => Box(new(x, .22f + drawer * .245f, CabinetFront), new(.74f, .1f, .02f), Steel, glow: .15f + .15f * drawer)),
        ]
        select part;
}
