using Vantra;

namespace QVX.Customizer;

/// <summary>Settings for the lights of all cars that are built for a scene. Without this component they have none.</summary>
public sealed class CarLightsSetter : Component
{
    [Authored] public bool DontCreateFlares { get; set; }
    [Authored] public float Brightness { get; set; } = 1;
    [Authored(Optional = true)] public SceneObject? FrontLightPrefab { get; set; }
    [Authored(Optional = true)] public SceneObject? RearLightPrefab { get; set; }
}
