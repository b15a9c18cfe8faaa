using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

public sealed partial class ProceduralBuilding
{
    /// <returns>The height of the floor.</returns>
    private float GenerateStage(int floor, float height)
    {
        var data = GetStageDataByIndex(floor);
        var stage = data.Stage;
        var (regular, special) = (data.Find(WallData.EWallType.Wall), data.Find(WallData.EWallType.SpecialWall));
        if (regular is [])
        {
            Log.Error($"Cant find procedural stage data for: {stage.NameOfStage}, stages: {Preset.BuildingStages.Count}");
            return 0;
        }
        var parent = new SceneObject($"{stage.NameOfStage}[{floor + 1}]");
        Object.Add(parent);
        Made.Add(parent);
        var tallest = 0f;
        for (var i = 0; i < Edges.Count; i++)
        {
            var random = new Random(Seed + (RandomEachStage ? floor + i : 0));
            var walls = ChooseWalls(stage, Edges[i].Dir.Length(), regular, special, random);
            tallest = walls.Select(wall => wall.WallSize.Y).Append(tallest).Max();
            Adopt(BuildEdge(stage, i, walls, height, tallest), parent.Transform);
        }
        return tallest;
    }

    private ProceduralStageData GetStageDataByIndex(int floor)
    {
        var stage = GetStageByIndex(floor);
        return Array.Find(_stagesData, data => data.Stage == stage)!;
    }

    private void RecalculateStageData() => _stagesData =
    [
        .. from stage in Preset.BuildingStages
           select new ProceduralStageData(stage, [.. Measure(stage.Walls, WallData.EWallType.Wall), .. Measure(stage.StageSpecialWalls, WallData.EWallType.SpecialWall)]),
    ];

    /// <summary>Returns the sizes of all distinct walls. Those without a width are left out, because they would never fill an edge.</summary>
    private static IEnumerable<WallData> Measure(IEnumerable<SceneObject> models, WallData.EWallType type) =>
        from model in models.Distinct()
        let renderer = model.Get<MeshRenderer>()
        where renderer?.Mesh is not null
        let size = renderer.Mesh!.Bounds.Max - renderer.Mesh.Bounds.Min
        where size.X > .01f
        select new WallData(model, new(size.X, size.Y), type);

    private static List<WallData> ChooseWalls(ProceduralStage stage, float length, List<WallData> regular, List<WallData> special, Random random)
    {
        if (stage.IsCornice) return [regular[0]];
        var isStretched = stage.StageType == ProceduralStage.EStageType.LayoutFloatSize;
        var hasRoom = (int)(length / (regular.Min(wall => wall.WallSize.X) * .85f)) >= stage.MinimumWallsShouldBe;
        var used = isStretched ? 2 * stage.CornersLength : 0;
        var walls = new List<WallData>();
        for (var i = 1; ; i++)
        {
            var next = regular[random.Next(regular.Count)];
            if (i >= stage.SpecialWallsEach && special is not [] && hasRoom) (next, i) = (special[random.Next(special.Count)], 0);
            if (used + next.WallSize.X > length + (isStretched ? next.WallSize.X / 2 : 0)) return walls;
            walls.Add(next);
            used += next.WallSize.X;
        }
    }

    private SceneObject BuildEdge(ProceduralStage stage, int index, List<WallData> walls, float height, float floorHeight)
    {
        var edge = Edges[index];
        var (length, along, rotation) = (edge.Dir.Length(), Vector3.Normalize(edge.Dir), Rotation.Look(edge.NormalDirrection));
        var group = new SceneObject($"Line_{index}_grp");
        group.Transform.SetPose(edge.P1, rotation);

        var isReal = stage.StageType == ProceduralStage.EStageType.LayoutRealSize;
        var sum = walls.Sum(wall => wall.WallSize.X);
        var hasStrips = stage.CornersType == ProceduralStage.ECornersType.ProceduralCorners && !stage.IsCornice;
        var strip = !hasStrips ? 0 : isReal ? (length - sum) / 2 : stage.ProceduralCornersLength;
        var stretch = isReal || sum + 2 * strip <= 0 ? 1 : length / (sum + 2 * strip);

        if (strip > 0) AddStrip(0);
        var at = strip;
        for (var i = 0; i < walls.Count; i++)
        {
            var wall = walls[i].Model.Copy();
            at += walls[i].WallSize.X;
            wall.Transform.SetPose(edge.P1 + along * at + Vector3.UnitY * height, rotation);
            var renderer = wall.Get<MeshRenderer>()!;
            if (strip <= 0 && stage.ConnectCornerVertices) Miter(renderer, index, isFirst: i == 0, isLast: i == walls.Count - 1, stretch);
            Adopt(wall, group.Transform);
            if (Noise.Perlin(wall.Transform.Position.X * LightsSpread, wall.Transform.Position.Y * LightsSpread) > WindowEmissions) continue;
            renderer.Values.Set(WindowEmissionFieldName, WindowEmissionColor);
            _emittedWindows.Add(renderer);
        }
        if (strip > 0) AddStrip(at);
        group.Transform.LocalScale = new(stretch, 1, 1);
        return group;

        void AddStrip(float begin)
        {
            var corner = edge.P1 + along * begin + Vector3.UnitY * height;
            var (aside, up) = (along * strip, Vector3.UnitY * floorHeight);
            Adopt(ProceduralFace.GenerateFace([corner + aside, corner, corner + aside + up, corner + up], stage.ProceduralCornersMat, ProceduralWallsUVScale), group.Transform);
        }
    }

    /// <summary>Cuts the ends of a wall at the angle of the corner, so that what stands out from it meets that of the next wall.</summary>
    private void Miter(MeshRenderer wall, int index, bool isFirst, bool isLast, float stretch)
    {
        var hasBefore = isFirst && (CloseEdges || index > 0);
        var hasAfter = isLast && (CloseEdges || index < Edges.Count - 1);
        if (!hasBefore && !hasAfter) return;
        var width = wall.Mesh!.Bounds.Max.X - wall.Mesh.Bounds.Min.X;
        var (before, after) = (Slant(Edges[(index + Edges.Count - 1) % Edges.Count], -1), Slant(Edges[(index + 1) % Edges.Count], 1));
        wall.Mesh = ProceduralFace.Change(wall.Mesh, vertex =>
        {
            if (hasBefore && vertex.X < -width + .01f) vertex.X -= vertex.Z * before / stretch;
            else if (hasAfter && vertex.X > -.01f) vertex.X += vertex.Z * after / stretch;
            return vertex;
        });

        float Slant(Edge other, int side)
        {
            var (own, next) = (Vector3.Normalize(Edges[index].Dir), Vector3.Normalize(other.Dir));
            // An outer corner needs more of the wall, an inner one less.
            var isOuter = Vector3.Dot(next, Edges[index].NormalDirrection) * side < 0;
            return MathF.Tan(MathF.Acos(Math.Clamp(Vector3.Dot(own, next), -1, 1)) / 2) * (isOuter ? 1 : -1);
        }
    }
}
