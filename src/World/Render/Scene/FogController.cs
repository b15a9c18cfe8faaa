using System.Numerics;
using QVX.Render;
using Vantra;

namespace Util;

/// <summary>Sets the fog of a scene, which is denser in the rain. When disabled, the shaders use their default fog again.</summary>
public sealed class FogController : Component, ISceneFog
{
    private static readonly PropertyId TopColorId = "TopColor", BottomColorId = "BottomColor", FogParamsId = "FogParams";

    private FogSettings? _currentSettings;

    /// <param name="TopColor">Colour of the street's glow in the fog on the left.</param>
    /// <param name="BottomColor">Colour of the street's glow in the fog on the right.</param>
    /// <param name="FogMinDistance">Metres from the camera without fog.</param>
    /// <param name="FogMaxDistance">Metres of fog that hide two thirds of what lies behind.</param>
    /// <param name="FogHeightKoef">Share of the fog that remains 50 m above the road.</param>
    /// <param name="FogMaxKoef">Largest share of the picture's colour that the fog replaces.</param>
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
