using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>A box with colours of its own. Its position and size are those that its object had when it was enabled.</summary>
public sealed class PostProcessorVolume : Component
{
    private Box _bounds;

    [Authored(Optional = true)] public ColorCorrectionAsset? ColorCorrection { get; set; }

    /// <summary>Returns the first enabled volume that contains a point.</summary>
    public static PostProcessorVolume? Find(Vector3 point)
    {
        foreach (var volume in Own.List)
            if (volume._bounds.Contains(point)) return volume;
        return null;
    }

    private static Volumes Own => GameLoop.Current.Part<Volumes>();

    private sealed class Volumes
    {
        public List<PostProcessorVolume> List { get; } = [];
    }

    protected override void OnEnable()
    {
        _bounds = new(Transform.Position, Vector3.Abs(Transform.LossyScale) / 2);
        Own.List.Add(this);
    }

    protected override void OnDisable() => Own.List.Remove(this);
}
