using Vantra;

namespace QVX.Customizer;

/// <summary>In a scene: cars built for it have lights, and these are their settings.</summary>
public sealed class CarLightsSetter : Component
{
    [Authored] public bool DontCreateFlares { get; set; }
    [Authored] public float Brightness { get; set; } = 1;
    [Authored(Optional = true)] public SceneObject? FrontLightPrefab { get; set; }
    [Authored(Optional = true)] public SceneObject? RearLightPrefab { get; set; }
}
