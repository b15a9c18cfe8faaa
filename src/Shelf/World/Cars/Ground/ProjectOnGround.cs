using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Keeps an object level and just above the road, regardless of its parent's movement.</summary>
public sealed class ProjectOnGround : Component
{
    private const float Height = .01f;

    private Vector3 _localPosition;
    private Quaternion _localRotation;

    public static Vector3 GetGroundProjectedPosition(Vector3 oldPosition) => oldPosition with { Y = Height };

    protected override void OnStart() => (_localPosition, _localRotation) = (Transform.LocalPosition, Transform.LocalRotation);

    protected override void Update()
    {
        (Transform.LocalPosition, Transform.LocalRotation) = (_localPosition, _localRotation);
        Transform.SetPose(GetGroundProjectedPosition(Transform.Position), Rotation.FromTo(Transform.Up, Vector3.UnitY) * Transform.Rotation);
    }
}
