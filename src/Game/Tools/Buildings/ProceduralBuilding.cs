using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>Generates a house on an outline, floor by floor and wall by wall. The generated objects become its children, and stay.</summary>
public sealed partial class ProceduralBuilding : Component
{
    /// <summary>Not a whole number: walls stand at whole metres, and the noise only varies between whole numbers.</summary>
    private const float LightsSpread = 100.37f;

    private static readonly PropertyId DefaultEmission = "_EmissionColor";

    private readonly List<MeshRenderer> _emittedWindows = [];
    private ProceduralStageData[] _stagesData = [];

    [Authored] public BuildPreset Preset { get; init; } = new();

    /// <summary>The corners in order; clockwise, as seen from above.</summary>
    [Authored] public List<Transform> Points { get; init; } = [];

    [Authored] public int Seed { get; init; } = 300;

    /// <summary>Whether the floors differ from each other.</summary>
    [Authored] public bool RandomEachStage { get; init; }

    /// <summary>The share of lit windows, roughly.</summary>
    [Authored] public float WindowEmissions { get; init; } = .2f;

    [Authored] public PropertyId WindowEmissionFieldName { get; init; } = DefaultEmission;
    [Authored] public Color WindowEmissionColor { get; init; } = Color.White;

    /// <summary>Metres that a texture covers on the corner strips.</summary>
    [Authored] public float ProceduralWallsUVScale { get; init; } = 10;

    [Authored] public float ProceduralRoofOffset { get; init; } = -.02f;
    [Authored(Optional = true)] public Material? RoofMaterial { get; init; }
    [Authored] public int StagesCount { get; init; } = 7;
    [Authored] public bool CloseEdges { get; init; } = true;

    /// <summary>Turns the house to the other side, for corners that run the other way.</summary>
    [Authored] public bool ReverseNormal { get; init; }

    /// <summary>Floors and roof. The list is copied with the house, so that a copy removes its own before it is generated again.</summary>
    [Authored] private List<SceneObject> Made { get; } = [];

    public IReadOnlyList<Edge> Edges { get; private set; } = [];
    public float CurrentBuildingHeight { get; private set; }

    /// <summary>Adds four corners round the building's place as a start: 24 by 14 metres.</summary>
    public void CalculateDefaultPoints()
    {
        const float reach = 10;
        for (var i = 0; i < 4; i++)
        {
            var direction = Vector3.Transform(Transform.Forward, Rotation.About(Vector3.UnitY, i * 90 + 45)) + (i < 2 ? Transform.Right : Vector3.Zero);
            var point = new SceneObject($"newPoint_{i}") { Transform = { Position = Transform.Position + reach * direction } };
            Points.Add(point.Transform);
            Adopt(point, Transform);
        }
    }

    /// <summary>Removes the old building, and generates a new one.</summary>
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

    /// <summary>Returns the kind of a floor. The last kind is the top floor's; a cornice is used nowhere else.</summary>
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

    /// <summary>Moves the house's origin to its middle, so that it turns about that. Its corners stay where they are.</summary>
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
        if (ReverseNormal) points.Reverse(); // seen from inside, walls run to the right
        var count = points.Count >= 3 && !CloseEdges ? points.Count - 1 : points.Count;
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Count]);
            if (Vector3.DistanceSquared(from, to) < 1e-6f) continue; // the corners are in the same place
            edges.Add(new(from, to, Vector3.Cross(Vector3.Normalize(to - from), Vector3.UnitY)));
        }
        Edges = edges;
    }

    private static void Adopt(SceneObject child, Transform parent) => child.Transform.SetParent(parent, worldPoseStays: true);
}
