using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Gives a lamp a streak on the wet road; belongs on the lamp.</summary>
public sealed class StreakyLightImpostor : Component
{
    private Vector3 _staticPosition, _staticForward;

    [Authored] public StreakyLightAsset Asset { get; set; } = new();

    /// <summary>Whether the lamp was disabled; it is removed from the lists when they are next used.</summary>
    internal bool MarkedForRemove { get; set; }

    public Vector3 Position => Asset.Dynamic ? Transform.Position : _staticPosition;
    public Vector3 Forward => Asset.Dynamic ? Transform.Forward : _staticForward;

    protected override void OnEnable()
    {
        (_staticPosition, _staticForward) = (Transform.Position, Transform.Forward);
        StreakyLightsScene.AddImpostor(this);
    }

    protected override void OnDisable() => StreakyLightsScene.RemoveImpostor(this);
    protected override void OnDestroy() => StreakyLightsScene.RemoveMarkedImpostors();
}
