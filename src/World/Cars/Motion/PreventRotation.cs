using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Keeps a brake's caliper from spinning with the wheel that it is attached to; it follows only the steering.</summary>
public sealed class PreventRotation : Component
{
    private static readonly Quaternion Forward = Rotation.Euler(0, -90, 0);

    private Quaternion _ownRotation;

    public Transform? WheelLocator { get; set; }

    protected override void OnStart() => _ownRotation = Transform.LocalRotation;

    // After the wheel has got its pose, and before the whole car moves on.
    protected override void LateUpdate()
    {
        if (!WheelLocator.Exists()) return;
        Transform.Rotation = Rotation.Look(WheelLocator.Right) * Forward;
        Transform.LocalRotation *= _ownRotation;
    }
}
