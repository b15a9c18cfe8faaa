using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Places rows of reflection probes along the track as copies of a source probe, as many for each range as cover it with
/// the minimum overlap. For places whose shaders use reflection probes; the game's own compute reflections from their lamps.
/// </summary>
public sealed class ReflectionProbeSource : Component
{
    public const string ReflectionProbesNodeName = "ReflectionProbes";

    private const string RangeName = "Range";

    /// <param name="MinOverlap">Minimum overlap of neighbouring probes, in metres.</param>
    /// <param name="Scale">Width relative to the source probe.</param>
    public sealed record ProbesRange(Transform? Begin, Transform? End, float MinOverlap = 2, float Scale = 1)
    {
        public float LeftEdge => MathF.Min(Begin!.Position.X, End!.Position.X);
        public float RightEdge => MathF.Max(Begin!.Position.X, End!.Position.X);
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
        return step > 0 ? Math.Max((int)MathF.Ceiling(range.Width / step), 1) : 1; // probes that are not wider than their overlap would never cover the range
    }

    public static string GetReflectionProbeName(int rangeIndex, int probeInRangeIndex) => $"ReflectionProbe({rangeIndex}) - {probeInRangeIndex}";

    /// <summary>Creates all probes again.</summary>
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

    /// <summary>Moves a marker into line with the source probe.</summary>
    public void AlignTransformToProbe(Transform? dstTransform)
    {
        if (!dstTransform.Exists()) return;
        var place = GetAlignedPosition(dstTransform.Position.X);
        if (Vector3.Distance(place, dstTransform.Position) > .01f) dstTransform.Position = place;
    }

    /// <summary>Creates markers for a range that was just added. A range copied from the previous one counts as new.</summary>
    public void ProcessNewRangeAdded()
    {
        if (Ranges is [] or [{ Begin: not null, End: not null }]) return;
        if (Ranges is [.., var before, var last] && before.Begin != last.Begin && before.End != last.End) return;
        Ranges[^1] = InitNewRange(Ranges.Length > 1 ? Ranges[^2] : null, Ranges.Length - 1);
    }

    /// <param name="prevRange">The new range starts at its end, and copies its overlap and scale.</param>
    public ProbesRange InitNewRange(ProbesRange? prevRange, int rangeIndex)
    {
        SceneObject begin = new(), end = new(), range = new() { begin, end };
        Object.Add(range);
        if (prevRange?.End is { } place) range.Transform.Position = place.Position;
        SetNames(range, begin, end, rangeIndex);
        return new(begin.Transform, end.Transform, prevRange?.MinOverlap ?? 2, prevRange?.Scale ?? 1);
    }

    public void SortRanges() => Ranges = [.. Ranges.OrderBy(static range => range.Begin!.Position.X)];

    /// <summary>Renames the markers by the index of their range.</summary>
    public void NormalizeRangesNames()
    {
        for (var i = 0; i < Ranges.Length; i++) SetNames(Ranges[i].Begin!.Parent!.Object, Ranges[i].Begin!.Object, Ranges[i].End!.Object, i);
    }

    /// <summary>Destroys the markers of removed ranges.</summary>
    public void ProcessRemovedRanges()
    {
        foreach (var child in Transform.GetChildrenWithAllocations(static child => child.Name.StartsWith(RangeName, StringComparison.Ordinal)))
            if (!Array.Exists(Ranges, range => range.Begin?.Parent == child)) child.Object.DestroyNow();
    }

    private static void SetNames(SceneObject range, SceneObject begin, SceneObject end, int index) =>
        (range.Name, begin.Name, end.Name) = ($"{RangeName}{index}", $"{RangeName}{index}_begin", $"{RangeName}{index}_end");

    /// <summary>Returns a position in line with the source probe.</summary>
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

/// <summary>Renders the reflection probe on the same object at regular intervals.</summary>
public sealed class UpdateReflectionProbe : Component
{
    // Seconds before the first rendering, and between two of them.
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
