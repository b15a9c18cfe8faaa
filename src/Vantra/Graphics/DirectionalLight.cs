namespace Vantra;

/// <summary>
/// Light from far away along its object's forward. Shaders do not see it: the game reads it and publishes what its
/// shaders need.
/// </summary>
public sealed class DirectionalLight : Component
{
    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float Intensity { get; set; } = 1;
}
