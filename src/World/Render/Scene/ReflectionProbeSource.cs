using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Lays rows of reflection probes along the track, all alike their source: as many to each stretch as cover it with
/// enough overlap. For places whose shaders look reflections up; ours compute them from their lamps.
/// </summary>
public sealed class ReflectionProbeSource : Component
{
    public const string ReflectionProbesNodeName = "ReflectionProbes";

    /// <param name="MinOverlap">Metres that neighbours share at least.</param>
    /// <param name="Scale">Of the source's width.</param>
    public sealed record ProbesRange(Transform Begin, Transform End, float MinOverlap = 2, float Scale = 1)
    {
        public float LeftEdge => MathF.Min(Begin.Position.X, End.Position.X);
        public float RightEdge => MathF.Max(Begin.Position.X, End.Position.X);
        public float Width => RightEdge - LeftEdge;
    }

    [Authored] public required ReflectionProbe SourceProbe { get; init; }
    [Authored] public ProbesRange[] Ranges { get; set; } = [];

    public IEnumerable<ReflectionProbe> Probes => ReflectionProbesRoot?.GetAllBelow<ReflectionProbe>(includeInactive: true) ?? [];
    public float SourceProbeWidth => SourceProbe.Size.X;

    private SceneObject? ReflectionProbesRoot => Object.Find(ReflectionProbesNodeName);

    public int GetReflectionProbeCount() => Ranges.Sum(GetReflectionProbeCount);

    public int GetReflectionProbeCount(ProbesRange range)
    {
        var step = SourceProbeWidth * range.Scale - range.MinOverlap;
        return step > 0 ? Math.Max((int)MathF.Ceiling(range.Width / step), 1) : 1; // probes no wider than their overlap cover nothing
    }

    public static string GetReflectionProbeName(int rangeIndex, int probeInRangeIndex) => $"ReflectionProbe({rangeIndex}) - {probeInRangeIndex}";

    /// <summary>Makes all rows anew.</summary>
    public void Assign()
    {
        ReflectionProbesRoot?.DestroyNow();
        var root = new SceneObject(ReflectionProbesNodeName);
        Object.Add(root);
        SourceProbe.Importance = 0;
        for (var i = 0; i < Ranges.Length; i++)
        {
            var (range, count) = (Ranges[i], GetReflectionProbeCount(Ranges[i]));
            var width = SourceProbeWidth * range.Scale;
            for (var k = 0; k < count; k++)
            {
                var share = count == 1 ? .5f : k / (count - 1f);
                var x = Maths.LerpUnclamped(range.LeftEdge + width / 2, range.RightEdge - width / 2, share);
                root.Add(Create(GetReflectionProbeName(i, k), SourceProbe.Size with { X = width }, GetAlignedPosition(x)));
            }
        }
    }

    /// <summary>In the row of the source.</summary>
    private Vector3 GetAlignedPosition(float offsetX) => SourceProbe.Transform.Position with { X = offsetX };

    private SceneObject Create(string name, Vector3 size, Vector3 place)
    {
        var probe = new SceneObject(name)
        {
            new ReflectionProbe
            {
                Size = size, CustomPictures = SourceProbe.CustomPictures, Intensity = SourceProbe.Intensity, IsHdr = SourceProbe.IsHdr,
                IsBoxProjected = SourceProbe.IsBoxProjected, Resolution = SourceProbe.Resolution,
            },
        };
        probe.Transform.Position = place;
        return probe;
    }
}

/// <summary>Draws the probe beside it again and again.</summary>
public sealed class UpdateReflectionProbe : Component
{
    /// <summary>Seconds until the first time, and from one to the next.</summary>
    [Authored] public float UpdateDelay { get; set; }
    [Authored] public float UpdateInterval { get; set; } = 1;

    protected override void OnStart() => StartRoutine(Run());

    private IEnumerator<Wait> Run()
    {
        yield return Wait.Seconds(UpdateDelay);
        while (true)
        {
            Get<ReflectionProbe>()?.Render();
            yield return Wait.Seconds(UpdateInterval);
        }
    }
}
