using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>Puts a house on an outline: floor by floor, wall by wall. What it makes are its children, and stay.</summary>
public sealed partial class ProceduralBuilding : Component
{
    /// <summary>Not whole: walls stand at whole metres, and between whole numbers alone the noise is one.</summary>
    private const float LightsSpread = 100.37f;

    private static readonly PropertyId DefaultEmission = "_EmissionColor";

    private readonly List<MeshRenderer> _emittedWindows = [];
    private ProceduralStageData[] _stagesData = [];

    [Authored] public BuildPreset Preset { get; init; } = new();

    /// <summary>The corners, one after the other; seen from above, clockwise.</summary>
    [Authored] public List<Transform> Points { get; init; } = [];

    [Authored] public int Seed { get; init; } = 300;

    /// <summary>Otherwise all floors are alike.</summary>
    [Authored] public bool RandomEachStage { get; init; }

    /// <summary>The share of lit windows, roughly.</summary>
    [Authored] public float WindowEmissions { get; init; } = .2f;

    [Authored] public PropertyId WindowEmissionFieldName { get; init; } = DefaultEmission;
    [Authored] public Color WindowEmissionColor { get; init; } = Color.White;

    /// <summary>Metres of a texture on strips.</summary>
    [Authored] public float ProceduralWallsUVScale { get; init; } = 10;

    [Authored] public float ProceduralRoofOffset { get; init; } = -.02f;
    [Authored(Optional = true)] public Material? RoofMaterial { get; init; }
    [Authored] public int StagesCount { get; init; } = 7;
    [Authored] public bool CloseEdges { get; init; } = true;

    /// <summary>The house faces the other side, as one does whose corners run the other way.</summary>
    [Authored] public bool ReverseNormal { get; init; }

    /// <summary>Floors and roof. A copy of the house clears its own, too, before it is built anew.</summary>
    [Authored] private List<SceneObject> Made { get; } = [];

    public IReadOnlyList<Edge> Edges { get; private set; } = [];
    public float CurrentBuildingHeight { get; private set; }

    /// <summary>Four corners round the building's place, to begin with: 24 by 14 metres.</summary>
    public void CalculateDefaultPoints()
    {
        const float reach = 10;
        for (var i = 0; i < 4; i++)
        {
            var way = Vector3.Transform(Transform.Forward, Rotation.About(Vector3.UnitY, i * 90 + 45)) + (i < 2 ? Transform.Right : Vector3.Zero);
            var point = new SceneObject($"newPoint_{i}") { Transform = { Position = Transform.Position + reach * way } };
            Points.Add(point.Transform);
            Adopt(point, Transform);
        }
    }

    /// <summary>Whatever stood there goes.</summary>
    public void RecalculateBuilding()
    {
        ClearAllGeometry();
        RecalculateEdges();
        if (Edges is [])
        {
            Log.Error("Points null");
            return;
        }
        if (Preset.BuildingStages is [])
        {
            Log.Debug("[CONFIG] Cant create the building with empty stages");
            return;
        }
        ReposeParentAndPointsToCenter();
        RecalculateStageData();
        MakeBuilding();
        if (ProceduralRoof.GenerateRoofMesh(Edges, RoofMaterial) is not { } roof) return;
        Adopt(roof, Transform);
        roof.Transform.Position += Vector3.UnitY * (CurrentBuildingHeight - ProceduralRoofOffset);
        Made.Add(roof);
    }

    public void OnPresetChanged(BuildPreset preset)
    {
        if (preset == Preset) RecalculateBuilding();
    }

    public void ApplyWindowsPropertyBlock()
    {
        foreach (var window in _emittedWindows.Where(window => window.Exists())) window.Values.Set(WindowEmissionFieldName, WindowEmissionColor);
    }

    /// <summary>The last kind crowns the house; a cornice does nothing else.</summary>
    public ProceduralStage GetStageByIndex(int floor)
    {
        var stages = Preset.BuildingStages;
        if (floor >= StagesCount - 1 || stages.Count == 1) return stages[^1];
        var (count, ordinary) = (0, stages[^1].IsCornice ? stages.Count - 1 : stages.Count);
        foreach (var stage in stages.Take(ordinary))
            if (floor < (count += stage.RepeatCount)) return stage;
        return stages[ordinary - 1];
    }

    protected override void OnStart() => RecalculateBuilding();

    private void ClearAllGeometry()
    {
        foreach (var made in Made) made.DestroyNow();
        Made.Clear();
        _emittedWindows.Clear();
        CurrentBuildingHeight = 0;
    }

    /// <summary>A house turns and moves about its middle. Its corners stay where they are.</summary>
    private void ReposeParentAndPointsToCenter()
    {
        var places = Points.ConvertAll(point => point.Position);
        Transform.Position = places.Aggregate(Vector3.Add) / places.Count;
        for (var i = 0; i < places.Count; i++) Points[i].Position = places[i];
    }

    private void MakeBuilding()
    {
        for (var floor = 0; floor < StagesCount; floor++) CurrentBuildingHeight += GenerateStage(floor, CurrentBuildingHeight);
    }

    private void RecalculateEdges()
    {
        var edges = new List<Edge>();
        var points = Points.ConvertAll(point => point.Position);
        if (ReverseNormal) points.Reverse(); // walls run to the right of who looks out
        var count = points.Count >= 3 && !CloseEdges ? points.Count - 1 : points.Count;
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Count]);
            if (Vector3.DistanceSquared(from, to) < 1e-6f) continue; // no side at all
            edges.Add(new(from, to, Vector3.Cross(Vector3.Normalize(to - from), Vector3.UnitY)));
        }
        Edges = edges;
    }

    private static void Adopt(SceneObject child, Transform parent) => child.Transform.SetParent(parent, worldPoseStays: true);
}
