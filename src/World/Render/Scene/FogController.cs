using System.Numerics;
using QVX.Render;
using Vantra;

namespace Util;

/// <summary>The air of a scene, thicker in the rain. When it goes, the air is again what the shaders take for usual.</summary>
public sealed class FogController : Component, ISceneFog
{
    private static readonly PropertyId TopColorId = "TopColor", BottomColorId = "BottomColor", FogParamsId = "FogParams";

    private FogSettings? _currentSettings;

    /// <param name="TopColor">The street's glow in the air on the left.</param>
    /// <param name="BottomColor">On the right.</param>
    /// <param name="FogMinDistance">Metres; nearer than that it is clear.</param>
    /// <param name="FogMaxDistance">Metres in which it swallows two thirds.</param>
    /// <param name="FogHeightKoef">What is left of it 50 m above the road.</param>
    /// <param name="FogMaxKoef">The most that it covers.</param>
    [Authored]
    public sealed record FogSettings(Color TopColor, Color BottomColor, float FogMinDistance, float FogMaxDistance, float FogHeightKoef = .55f, float FogMaxKoef = 1);

    [Authored] public required FogSettings OriginalSettings { get; init; }
    [Authored] public required FogSettings RainSettings { get; init; }

    public void Init(Camera camera, bool? isWetAsphalt)
    {
        _currentSettings = isWetAsphalt == true ? RainSettings : OriginalSettings;
        Enabled = true;
        Apply();
    }

    protected override void OnEnable() => Apply();

    protected override void OnDisable()
    {
        foreach (var id in (ReadOnlySpan<PropertyId>)[TopColorId, BottomColorId, FogParamsId]) Graphics.Globals.Remove(id);
    }

    private void Apply()
    {
        if (_currentSettings is not { } settings) return;
        Graphics.Globals.Set(FogParamsId, new Vector4(settings.FogMinDistance / settings.FogMaxDistance, 1 / settings.FogMaxDistance, settings.FogHeightKoef, settings.FogMaxKoef));
        Graphics.Globals.Set(BottomColorId, settings.BottomColor);
        Graphics.Globals.Set(TopColorId, settings.TopColor);
    }
}
