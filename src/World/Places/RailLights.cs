using Vantra;

namespace QVX.Render;

/// <summary>While enabled, fades both rails of the strip and their light to one colour.</summary>
public sealed class RailLights : Component
{
    private const float Seconds = .3f;

    private static readonly PropertyId RailsId = "_Rails";

    private LocationRenderSettings? _lamps;
    private Color _left, _right;
    private float _share;

    [Authored] public required Color Color { get; init; }

    protected override void OnEnable()
    {
        _lamps = LocationRenderSettings.Instance;
        if (_lamps is not { LightSource2: { } left, LightSource3: { } right }) return;
        (_left, _right, _lamps.DynamicLightSources) = (left.Color, right.Color, true);
    }

    protected override void Update()
    {
        if (!_lamps.Exists()) return;
        _share = Maths.MoveTowards(_share, 1, GameTime.UnscaledDelta / Seconds);
        (_lamps.LightSource2!.Color, _lamps.LightSource3!.Color) = (Color.Lerp(_left, Color, _share), Color.Lerp(_right, Color, _share));
        Graphics.Globals.Set(RailsId, Color.WithAlpha(_share));
    }

    protected override void OnDisable() => Graphics.Globals.Remove(RailsId);
}
