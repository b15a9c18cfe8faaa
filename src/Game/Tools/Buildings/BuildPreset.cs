using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>Defines the floors of one kind of house, from the ground up.</summary>
public sealed class BuildPreset
{
    public List<ProceduralStage> BuildingStages { get; init; } = [];
}

/// <summary>A kind of floor.</summary>
public sealed class ProceduralStage
{
    public enum ECornersType { ProceduralCorners, NoCorners }

    public enum EStageType
    {
        /// <summary>Walls keep their width; corner strips fill what is left.</summary>
        LayoutRealSize,

        /// <summary>Walls are stretched a little, until they fill the edge.</summary>
        LayoutFloatSize,

        /// <summary>One wall as long as the edge. As the last kind it is for the top floor alone.</summary>
        CorniceSingleMeshScaledByEdge,
    }

    public string NameOfStage { get; init; } = "stage";

    /// <summary>Each reaches from its pivot towards -x, and faces +z.</summary>
    public List<SceneObject> Walls { get; init; } = [];

    /// <summary>Special walls between the others, such as entrances.</summary>
    public List<SceneObject> StageSpecialWalls { get; init; } = [];

    /// <summary>Every n-th wall is a special one, on edges with room for at least <see cref="MinimumWallsShouldBe"/> walls.</summary>
    public int SpecialWallsEach { get; init; } = 2;

    /// <inheritdoc cref="SpecialWallsEach"/>
    public int MinimumWallsShouldBe { get; init; } = 3;

    public float ProceduralCornersLength { get; init; } = .8f;
    public ECornersType CornersType { get; init; }
    public EStageType StageType { get; init; }

    /// <summary>Walls that meet at a corner without a strip are cut to its angle.</summary>
    public bool ConnectCornerVertices { get; init; } = true;

    /// <summary>Floors in a row.</summary>
    public int RepeatCount { get; init; } = 1;

    public Material? ProceduralCornersMat { get; init; }
    public float CornersLength => CornersType == ECornersType.ProceduralCorners ? ProceduralCornersLength : 0;
    internal bool IsCornice => StageType == EStageType.CorniceSingleMeshScaledByEdge;
}

/// <summary>A wall that a floor can be made of.</summary>
/// <param name="WallSize">Width and height.</param>
internal sealed record WallData(SceneObject Model, Vector2 WallSize, WallData.EWallType WallType)
{
    public enum EWallType { Wall, SpecialWall }
}

/// <summary>The walls of a kind of floor, measured.</summary>
internal sealed record ProceduralStageData(ProceduralStage Stage, IReadOnlyList<WallData> ConstructionWalls)
{
    public List<WallData> Find(WallData.EWallType type) => [.. ConstructionWalls.Where(wall => wall.WallType == type)];
}

/// <summary>One side of a house.</summary>
/// <param name="NormalDirrection">The way that it faces.</param>
public sealed record Edge(Vector3 P1, Vector3 P2, Vector3 NormalDirrection)
{
    public Vector3 Dir => P2 - P1;
}
