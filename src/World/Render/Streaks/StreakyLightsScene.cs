using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Holds all lamps with streaks: moving ones in one list, still ones in batches of 50 m along the strip, so that a query visits only
/// those nearby.
/// </summary>
public sealed class StreakyLightsScene
{
    public const float BatchSize = 50;
    private const float InvBatchSize = .02f;

    private readonly List<StreakyLightImpostor> _dynamic = [];
    private readonly Dictionary<int, Batch> _batches = [];
    private readonly List<Batch> _batchList = [];
    private readonly List<StreakyLightImpostor> _candidates = new(1024);
    private bool _hasMarkedImpostors;

    private static StreakyLightsScene Own => GameLoop.Current.Part<StreakyLightsScene>();

    private sealed record Batch(int Id)
    {
        public float XMin => Id * BatchSize;
        public float XMax => (Id + 1) * BatchSize;
        public List<StreakyLightImpostor> Impostors { get; } = new(32);
    }

    public static void AddImpostor(StreakyLightImpostor impostor)
    {
        var scene = Own;
        scene.RemoveMarked();
        impostor.MarkedForRemove = false;
        if (impostor.Asset.Dynamic) scene._dynamic.Add(impostor);
        else scene.BatchAt(impostor.Position.X).Impostors.Add(impostor);
    }

    public static void RemoveImpostor(StreakyLightImpostor impostor)
    {
        impostor.MarkedForRemove = true;
        Own._hasMarkedImpostors = true;
    }

    public static void RemoveMarkedImpostors() => Own.RemoveMarked();

    /// <summary>
    /// Finds the lamps in front of the camera within a distance, in the order of the lists. If there are too many, the last ones are left
    /// out.
    /// </summary>
    public static void QueryVisibleImpostors(
        List<StreakyLightsRenderer.RenderItem> visible, Vector3 eye, Vector3 forward, float maxDistance, int maxStreaks)
    {
        var scene = Own;
        scene._candidates.Clear();
        scene._candidates.AddRange(scene._dynamic);
        foreach (var batch in scene._batchList)
            if (maxDistance > MathF.Min(MathF.Abs(batch.XMin - eye.X), MathF.Abs(batch.XMax - eye.X)))
                scene._candidates.AddRange(batch.Impostors);

        visible.Clear();
        foreach (var impostor in scene._candidates)
        {
            if (visible.Count == maxStreaks) break;
            var position = impostor.Position;
            var offset = position - eye;
            if (offset.LengthSquared() > maxDistance * maxDistance || forward.X * offset.X + forward.Z * offset.Z < 0) continue;
            visible.Add(new(position, offset.LengthSquared(), impostor));
        }
        scene._candidates.Clear();
    }

    private Batch BatchAt(float x)
    {
        var id = (int)MathF.Floor(x * InvBatchSize);
        if (_batches.TryGetValue(id, out var batch)) return batch;
        batch = new(id);
        _batches.Add(id, batch);
        _batchList.Add(batch);
        return batch;
    }

    private void RemoveMarked()
    {
        if (!_hasMarkedImpostors) return;
        _hasMarkedImpostors = false;
        Clean(_dynamic);
        for (var i = _batchList.Count - 1; i >= 0; i--)
        {
            var batch = _batchList[i];
            Clean(batch.Impostors);
            if (batch.Impostors.Count > 0) continue;
            _batches.Remove(batch.Id);
            _batchList[i] = _batchList[^1];
            _batchList.RemoveAt(_batchList.Count - 1);
        }
    }

    /// <summary>Removes marked lamps by moving the last one to their place: the order does not matter, and this is fast.</summary>
    private static void Clean(List<StreakyLightImpostor> impostors)
    {
        for (var i = 0; i < impostors.Count;)
        {
            if (impostors[i].Exists() && !impostors[i].MarkedForRemove)
            {
                i++;
                continue;
            }
            impostors[i] = impostors[^1];
            impostors.RemoveAt(impostors.Count - 1);
        }
    }
}
