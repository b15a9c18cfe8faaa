using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The colours that spectators wear.</summary>
public sealed record CrowdColorSettings(Color Color1, Color Color2, Color Color3, Color Color4, Color Color5, Color Color6);

/// <summary>Sets a crowd's clothes and the timing of its lights per renderer, so that crowds differ without separate materials.</summary>
public sealed class SetInstancedValue : Component
{
    private static readonly PropertyId AnimLenId = "_AnimLen", AnimOffsetId = "_AnimOffset", LightColorId = "_LightColor", ShadowColorId = "_ShadowColor", TimeId = "_Time";
    private static readonly PropertyId[] ColorIds = [.. Enumerable.Range(1, 6).Select(i => new PropertyId($"_Color{i}"))];

    /// <summary>Minimum and maximum seconds for which a light is held up.</summary>
    [Authored] public Vector2 AnimLengthBounds { get; set; } = new(1.2f, 1.8f);

    /// <summary>Minimum and maximum seconds by which one crowd is ahead of another.</summary>
    [Authored] public Vector2 AnimOffsetBounds { get; set; } = new(0, 60);
    [Authored(Optional = true)] public CrowdColorSettings? CrowdColorSettings { get; set; }

    /// <summary>Colour of the lights that are held up.</summary>
    [Authored] public Color LightColor { get; set; } = Color.White;
    /// <summary>Colour of empty seats.</summary>
    [Authored] public Color ShadowColor { get; set; } = Color.Black;

    private MeshRenderer? _renderer;

    protected override void OnStart()
    {
        _renderer = Object.GetBelow<MeshRenderer>(includeInactive: true);
        if (_renderer?.Values is not { } values) return;
        values.Set(AnimLenId, VisualRandom.Shared.Between(AnimLengthBounds.X, AnimLengthBounds.Y));
        values.Set(AnimOffsetId, VisualRandom.Shared.Between(AnimOffsetBounds.X, AnimOffsetBounds.Y));
        values.Set(LightColorId, LightColor);
        values.Set(ShadowColorId, ShadowColor);
        if (CrowdColorSettings is not { } worn) return;
        ReadOnlySpan<Color> colors = [worn.Color1, worn.Color2, worn.Color3, worn.Color4, worn.Color5, worn.Color6];
        for (var i = 0; i < colors.Length; i++) values.Set(ColorIds[i], colors[i]);
    }

    protected override void Update() => _renderer?.Values.SetSlowlyChanging(TimeId, (float)(GameTime.Now % 600));
}
