using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Rain around the camera. The drops fall through a box that travels with it, and are as long as the distance that they cover during one
/// exposure.
/// </summary>
[RunOrder(FrameStage.LateUpdate, 110)]
internal sealed class Rain : Component
{
    private const int Drops = 11_000, DropsOnLow = 3_000;
    private const float Exposure = 1 / 80f, LongestStreak = 1.1f, FastestCamera = 150;

    private static readonly Vector3 Fall = new(-1.1f, -9, .8f), Box = new(26, 12, 20);
    private static readonly PropertyId OffsetId = "_RainWay", StreakId = "_RainStreak", CenterId = "_RainCenter", RainfallId = "_Rainfall";

    private readonly Material _material = new("World/Rain");
    private Camera? _camera;
    private Vector3 _offset, _cameraPosition;

    protected override void OnWake()
    {
        _camera = GraphicsController.ActiveInstance?.MainCamera;
        _cameraPosition = _camera?.Transform.Position ?? default;
        var chance = new VisualRandom(7);
        var drops = new InstanceBuffer();
        foreach (ref var drop in drops.Rewrite(Quality.Level == QualityLevel.Low ? DropsOnLow : Drops))
            drop = new(new(chance.Next() * Box.X, chance.Next() * Box.Y, chance.Next() * Box.Z, chance.Between(.0015f, .003f)), default, default, default);
        Object.Add(new SceneObject("drops") { new MeshRenderer { Mesh = Shapes.Panel, Material = _material, Instances = drops, LocalBounds = new(Vector3.Zero, new(5000)) } });
    }

    protected override void LateUpdate()
    {
        if (!_camera.Exists() || GameTime.Delta <= 0) return;
        var cameraPosition = _camera.Transform.Position;
        var own = (cameraPosition - _cameraPosition) / GameTime.Delta;
        _cameraPosition = cameraPosition;
        _offset += Fall * GameTime.Delta;
        _offset = new(_offset.X % Box.X, _offset.Y % Box.Y, _offset.Z % Box.Z);
        // A cut between cameras is not a movement.
        var streak = (Fall - (own.Length() < FastestCamera ? own : Vector3.Zero)) * (Exposure * MathF.Min(GameTime.Scale, 1));
        if (streak.Length() > LongestStreak) streak *= LongestStreak / streak.Length();
        var ahead = Vector3.Transform(Vector3.UnitZ, _camera.Transform.Rotation);
        _material.Values.Set(OffsetId, new Vector4(_offset, 0));
        _material.Values.Set(StreakId, new Vector4(streak, 0));
        _material.Values.Set(CenterId, new Vector4(cameraPosition + 7 * ahead, 0));
        Graphics.Globals.Set(RainfallId, new Vector2(1, (float)(GameTime.Now % 600)));
    }

    protected override void OnDisable() => Graphics.Globals.Remove(RainfallId);
}
