using System.Numerics;
using QVX.Tools.Buildings;
using Vantra;
using static QVX.Tools.Buildings.ProceduralStage;

namespace QVX.Tests.Analytics;

public sealed class BuildingTests : IDisposable
{
    private static readonly Vector2[] Square = [new(0, 0), new(0, 10), new(10, 10), new(10, 0)];

    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 3)]
    public void SidesFaceOutwards(bool isClosed, int sides)
    {
        var house = Build(Square, new ProceduralStage { Walls = [Wall(3)] }, isClosed: isClosed);
        Assert.Equal(sides, house.Edges.Count);
        Assert.All(house.Edges, edge => Assert.True(Vector3.Dot(edge.NormalDirrection, (edge.P1 + edge.P2) / 2 - new Vector3(5, 0, 5)) > 0));
    }

    [Fact]
    public void AReversedBuildingEqualsOneWithItsCornersInReverseOrder()
    {
        var stage = new ProceduralStage { Walls = [Wall(3)] };
        Assert.Equal(Shape(Build(Square, stage)), Shape(BuildHouse([.. Square.Reverse()], [stage], isClosed: true, isReversed: true)));

        static IEnumerable<Vector3> Shape(ProceduralBuilding house) => house.Object.GetAllBelow<MeshRenderer>()
            .SelectMany(part => part.Mesh!.Positions.ToArray().Select(part.Transform.ToWorldPoint))
            .Select(point => new Vector3(MathF.Round(point.X, 3), MathF.Round(point.Y, 3), MathF.Round(point.Z, 3))).ToHashSet();
    }

    [Theory]
    [InlineData(EStageType.LayoutRealSize, 3, 2)] // 9 m of walls, and two strips of half a metre
    [InlineData(EStageType.LayoutFloatSize, 3, 2)]
    [InlineData(EStageType.CorniceSingleMeshScaledByEdge, 1, 0)]
    public void WallsAndStripsFillASide(EStageType type, int walls, int strips)
    {
        var house = Build(Square, new ProceduralStage { Walls = [Wall(3)], StageType = type });
        var side = house.Object.Descendants.First(part => part.Name == "Line_0_grp");
        Assert.Equal((walls, strips), (side.Descendants.Count(part => part.Name == "wall"), side.Descendants.Count(part => part.Name.StartsWith("Face"))));

        var along = side.GetAllBelow<MeshRenderer>().SelectMany(part => part.Mesh!.Positions.ToArray().Select(part.Transform.ToWorldPoint)).Select(point => point.Z).ToArray();
        Assert.Equal((0, 10), (MathF.Round(along.Min(), 3), MathF.Round(along.Max(), 3)));
    }

    [Fact]
    public void ACorniceIsOnlyOnTheTopFloor()
    {
        var house = Build(Square,
            new() { NameOfStage = "base", Walls = [Wall(3)] }, new() { NameOfStage = "middle", Walls = [Wall(3)], RepeatCount = 3 },
            new() { NameOfStage = "cornice", Walls = [Wall(3)], StageType = EStageType.CorniceSingleMeshScaledByEdge });
        Assert.Equal(["base", "middle", "middle", "middle", "middle", "middle", "cornice"], Enumerable.Range(0, 7).Select(floor => house.GetStageByIndex(floor).NameOfStage));
        Assert.Equal(7 * 3, house.CurrentBuildingHeight);

        var parts = house.Object.Descendants.Count();
        house.RecalculateBuilding();
        Assert.Equal(parts, house.Object.Descendants.Count()); // nothing of the old house is left

        var copy = house.Object.Copy();
        Scenes.Persistent.Add(copy);
        _stage.Step();
        Assert.Equal(parts, copy.Descendants.Count());
    }

    [Theory]
    [InlineData("0 0 0 10 10 10 10 0", 100)]
    [InlineData("0 0 0 10 4 10 4 4 10 4 10 0", 64)] // an L
    [InlineData("0 0 0 10 3 10 3 4 7 4 7 10 10 10 10 0", 76)] // a U
    [InlineData("0 0 0 10 10 10 3 6", 35)] // an arrow whose first corner is next to the inner one
    public void TheRoofCoversTheOutline(string outline, float area)
    {
        var points = outline.Split(' ').Select(float.Parse).Chunk(2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();
        var roof = Build(points, new ProceduralStage { Walls = [Wall(3)] }).Object.Descendants.Single(part => part.Name == "RoofMesh").Get<MeshRenderer>()!.Mesh!;
        var corners = roof.Indices.ToArray().Select(index => roof.Positions[index]).Chunk(3);
        Assert.Equal(area, corners.Sum(triangle => Vector3.Cross(triangle[1] - triangle[0], triangle[2] - triangle[0]).Length() / 2), .01f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WithoutAnOutlineOrAWallThereIsNoBuilding(int points)
    {
        Assert.Empty(Build(Square[..points], new ProceduralStage { Walls = [Wall(3)] }).Edges);
        Assert.Equal(0, Build(Square, new ProceduralStage { Walls = [Wall(0)] }).CurrentBuildingHeight);
    }

    [Fact]
    public void TheInitialOutlineFacesOutwardsAndHasARoof()
    {
        var building = new ProceduralBuilding { Preset = new() { BuildingStages = [new() { Walls = [Wall(3)] }] } };
        var house = new SceneObject("house") { building };
        building.CalculateDefaultPoints();
        Scenes.Persistent.Add(house);
        _stage.Step();
        Assert.Equal([14.1f, 24.1f], building.Edges.Select(edge => MathF.Round(edge.Dir.Length(), 1)).Distinct().Order());
        Assert.NotNull(house.Find("RoofMesh"));
    }

    [Theory]
    [InlineData(0, 5, 0, 1, true)]
    [InlineData(0, 5, 1, 0, false)] // side by side
    public void LinesMayIntersect(float x, float z, float wayX, float wayZ, bool meet)
    {
        Assert.Equal(meet, ProceduralRoof.LineLineIntersection(out var place, new(-3, 0, 0), Vector3.UnitX, new(x, 0, z), new(wayX, 0, wayZ)));
        Assert.Equal(Vector3.Zero, place);
    }

    private ProceduralBuilding Build(Vector2[] outline, params ProceduralStage[] stages) => BuildHouse(outline, stages, isClosed: true, isReversed: false);
    private ProceduralBuilding Build(Vector2[] outline, ProceduralStage stage, bool isClosed) => BuildHouse(outline, [stage], isClosed, isReversed: false);

    private ProceduralBuilding BuildHouse(Vector2[] outline, ProceduralStage[] stages, bool isClosed, bool isReversed)
    {
        var points = outline.Select(point => new SceneObject("corner") { Transform = { LocalPosition = new(point.X, 0, point.Y) } }).ToArray();
        var building = new ProceduralBuilding
        {
            Points = [.. points.Select(point => point.Transform)], CloseEdges = isClosed, ReverseNormal = isReversed, Preset = new() { BuildingStages = [.. stages] },
        };
        var house = new SceneObject("house") { building };
        foreach (var point in points) house.Add(point);
        Scenes.Persistent.Add(house);
        _stage.Step();
        return building;
    }

    private static SceneObject Wall(float width)
    {
        var mesh = new Mesh("wall") { Positions = [new(-width, 0, 0), new(-width, 3, 0), new(0, 3, 0), new(0, 0, 0)] };
        mesh.SetIndices([0, 2, 1, 0, 3, 2]);
        mesh.FitBounds();
        return new("wall") { new MeshRenderer { Mesh = mesh } };
    }
}
