using Vantra;

namespace QVX.Render;

/// <summary>Applies a random glitch effect to the lines of the picture.</summary>
public sealed class AnimatedGlitchEffect : Component
{
    private static readonly PropertyId TestvarId = "_testvar";

    [Authored] public bool EnableGlitch { get; set; } = true;
    [Authored] public float GlitchValue { get; set; }

    protected override void Update()
    {
        if (EnableGlitch) Graphics.Globals.Set(TestvarId, VisualRandom.Shared.Between(0, GlitchValue));
    }
}
