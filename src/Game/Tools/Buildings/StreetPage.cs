using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>A street of generated houses, to be compared with those of the strip.</summary>
internal static class StreetPage
{
    private const float Depth = .25f;

    [Address("Gallery/Development/Street")]
    private static SceneObject[] Street() => SeenFrom(new(20, 3, 0), new(1, .18f, 0));

    [Address("Gallery/Development/Roofs")]
    private static SceneObject[] Roofs() => SeenFrom(new(10, 90, -20), new(1, -.75f, .25f));

    /// <summary>The pieces that those houses are made of, with their measures.</summary>
    [Address("Gallery/Development/Walls")]
    private static SceneObject[] Walls()
    {
        var camera = new Camera { FieldOfView = 40, Far = 100, Near = .2f };
        var (stone, walls) = (Facade("#5A5563"), new SceneObject("walls"));
        foreach (var (wall, x) in ((SceneObject, float)[])[(Wall(3, 3.3f, stone, .5f), 4.5f), (Wall(4, 4.2f, stone, .62f), .5f), (Wall(1, .7f, stone, 0), -4.5f)])
        {
            wall.Add(new ProceduralWall());
            wall.Transform.Position = new(x, 0, 0);
            walls.Add(wall);
        }
        SceneObject[] scene = [WorldScenes.Stage(camera), walls];
        camera.Transform.Position = new(3, 4, 11);
        camera.Transform.LookAt(new(-1, 1.6f, 0));
        return scene;
    }

    private static SceneObject[] SeenFrom(Vector3 from, Vector3 direction)
    {
        var camera = new Camera { FieldOfView = 50, Far = 1500, Near = .2f };
        Material stone = Facade("#5A5563"), brick = Facade("#6B4A45"), roof = Facade("#202026");
        var street = new SceneObject("street");
        for (var i = 0; i < 14; i++)
        {
            var (side, x) = (i % 2 == 0 ? 1 : -1, 44 + i / 2 * 30);
            street.Add(House(new(x, 0, side * 19), new(13, 9), i, i % 3 == 0 ? brick : stone, roof));
        }
        SceneObject[] scene = [.. WorldScenes.Strip(camera), street];
        camera.Transform.SetPose(from, Rotation.Look(direction));
        return scene;
    }

    private static SceneObject House(Vector3 place, Vector2 half, int seed, Material wall, Material roof)
    {
        var back = half.Y * (seed % 4 == 1 ? .2f : .6f);
        Transform[] corners =
        [
            Corner(-half.X, -half.Y), Corner(-half.X, half.Y), Corner(half.X * .2f, half.Y), Corner(half.X * .2f, back), Corner(half.X, back), Corner(half.X, -half.Y),
        ];
        var (window, door, ledge) = (Wall(3, 3.3f, wall, .5f), Wall(4, 4.2f, wall, .62f), Wall(1, .7f, wall, 0));
        var house = new SceneObject("house")
        {
            new ProceduralBuilding
            {
                Points = [.. corners], Seed = seed, StagesCount = 6 + seed * 5 % 7, RandomEachStage = true, WindowEmissions = .38f, RoofMaterial = roof,
                WindowEmissionColor = seed % 3 == 1 ? new(.10f, .19f, .34f, 1) : new(.42f, .24f, .10f, 1),
                Preset = new()
                {
                    BuildingStages =
                    [
                        new() { NameOfStage = "ground", Walls = [door], StageType = ProceduralStage.EStageType.LayoutFloatSize, ProceduralCornersMat = wall },
                        new() { NameOfStage = "floor", Walls = [window], StageType = ProceduralStage.EStageType.LayoutFloatSize, ProceduralCornersMat = wall, RepeatCount = 20 },
                        new() { NameOfStage = "cornice", Walls = [ledge], StageType = ProceduralStage.EStageType.CorniceSingleMeshScaledByEdge },
                    ],
                },
            },
        };
        house.Transform.Position = place;
        foreach (var corner in corners) house.Add(corner.Object);
        return house;
    }

    private static Transform Corner(float x, float z) => new SceneObject("corner") { Transform = { LocalPosition = new(x, 0, z) } }.Transform;

    private static Material Facade(string color) => new("World/Facade") { Color = Color.Parse(color) };

    /// <param name="share">The share of the wall that is window; 0 creates a ledge that stands out.</param>
    private static SceneObject Wall(float width, float height, Material material, float share)
    {
        var (positions, colors, indices) = (new List<Vector3>(), new List<uint>(), new List<int>());
        var (normals, out_) = (new List<Vector3>(), share == 0 ? Depth * 2 : 0);
        Quad(new(-width, 0, out_), new(0, height, out_), Vector3.UnitZ, 0xFFFFFFFF);
        if (share > 0)
        {
            var (x, y) = (width * (1 - share) / 2, height * (1 - share) / 2);
            Quad(new(-width + x, y, .02f), new(-x, height - y, .02f), Vector3.UnitZ, 0xFF000000);
        }
        else
        {
            Quad(new(-width, height, 0), new(0, height, out_), Vector3.UnitY, 0xFFFFFFFF);
            Quad(new(-width, 0, 0), new(0, 0, out_), -Vector3.UnitY, 0xFF808080);
        }
        var mesh = new Mesh("wall") { Positions = positions.ToArray(), Normals = normals.ToArray(), Colors = colors.ToArray() };
        mesh.SetIndices([.. indices]);
        mesh.FitBounds();
        return new("wall") { new MeshRenderer { Mesh = mesh, Material = material } };

        void Quad(Vector3 low, Vector3 high, Vector3 normal, uint color)
        {
            var first = positions.Count;
            positions.AddRange(normal.Y == 0
                ? [low, new(low.X, high.Y, low.Z), high, new(high.X, low.Y, high.Z)]
                : [low, new(low.X, low.Y, high.Z), high, new(high.X, low.Y, low.Z)]);
            normals.AddRange([normal, normal, normal, normal]);
            colors.AddRange([color, color, color, color]);
            indices.AddRange(normal.Y > 0 ? [first, first + 1, first + 2, first, first + 2, first + 3] : [first, first + 2, first + 1, first, first + 3, first + 2]);
        }
    }
}
