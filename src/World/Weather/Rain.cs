using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Rain round the camera: drops that fall through a box which travels with it, drawn as long as they move in an instant.</summary>
[RunOrder(FrameStage.LateUpdate, 110)]
internal sealed class Rain : Component
{
    private const int Drops = 11_000, DropsOnLow = 3_000;
    private const float Exposure = 1 / 80f, LongestStreak = 1.1f, FastestCamera = 150;

    private static readonly Vector3 Fall = new(-1.1f, -9, .8f), Box = new(26, 12, 20);
    private static readonly PropertyId WayId = "_RainWay", StreakId = "_RainStreak", CenterId = "_RainCenter", RainfallId = "_Rainfall";

    private readonly Material _material = new("World/Rain");
    private Camera? _camera;
    private Vector3 _way, _eye;

    protected override void OnWake()
    {
        _camera = GraphicsController.ActiveInstance?.MainCamera;
        _eye = _camera?.Transform.Position ?? default;
        var chance = new Chance(7);
        var drops = new InstanceBuffer();
        foreach (ref var drop in drops.Rewrite(Quality.Level == QualityLevel.Low ? DropsOnLow : Drops))
            drop = new(new(chance.Next() * Box.X, chance.Next() * Box.Y, chance.Next() * Box.Z, chance.Between(.0015f, .003f)), default, default, default);
        Object.Add(new SceneObject("drops") { new MeshRenderer { Mesh = Shapes.Panel, Material = _material, Instances = drops, LocalBounds = new(Vector3.Zero, new(5000)) } });
    }

    protected override void LateUpdate()
    {
        if (!_camera.Exists() || GameTime.Delta <= 0) return;
        var eye = _camera.Transform.Position;
        var own = (eye - _eye) / GameTime.Delta;
        _eye = eye;
        _way += Fall * GameTime.Delta;
        _way = new(_way.X % Box.X, _way.Y % Box.Y, _way.Z % Box.Z);
        var streak = (Fall - (own.Length() < FastestCamera ? own : Vector3.Zero)) * (Exposure * MathF.Min(GameTime.Scale, 1)); // a cut is no movement
        if (streak.Length() > LongestStreak) streak *= LongestStreak / streak.Length();
        var ahead = Vector3.Transform(Vector3.UnitZ, _camera.Transform.Rotation);
        _material.Values.Set(WayId, new Vector4(_way, 0));
        _material.Values.Set(StreakId, new Vector4(streak, 0));
        _material.Values.Set(CenterId, new Vector4(eye + 7 * ahead, 0));
        Graphics.Globals.Set(RainfallId, new Vector2(1, (float)(GameTime.Now % 600)));
    }

    protected override void OnDisable() => Graphics.Globals.Remove(RainfallId);
}
