using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>Indices of the light probes around a car's place in a scene.</summary>
public sealed record LightProbeGroupSO(IReadOnlyList<int> Indexes);

/// <summary>Tints the baked light probes around the cars in the colour of their underglow.</summary>
public sealed class CarUnderglowLightProbesApplier : Component
{
    private readonly Dictionary<int, SphericalHarmonics> _originals = [];

    [Authored(Optional = true)] public LightProbeGroupSO? PlayerLightProbeGroup { get; init; }
    [Authored] public float PlayerIntensity { get; init; } = 3.5f;
    [Authored(Optional = true)] public LightProbeGroupSO? OpponentLightProbeGroup { get; init; }
    [Authored] public float OpponentIntensity { get; init; } = 3.5f;

    /// <summary>Adds the light to the current values of the probes; restore them first.</summary>
    public void Apply(Color? playerColor, Color? opponentColor)
    {
        var probes = LightProbes.Baked;
        if (probes.Length == 0) return;
        Tint(probes, PlayerLightProbeGroup, playerColor, PlayerIntensity);
        Tint(probes, OpponentLightProbeGroup, opponentColor, OpponentIntensity);
        LightProbes.Baked = probes;
    }

    /// <summary>Restores only the probes that were tinted, because another scene may have added its own meanwhile.</summary>
    public void RestoreOriginalProbes()
    {
        if (_originals.Count == 0) return;
        var probes = LightProbes.Baked;
        foreach (var (index, original) in _originals)
            if (index < probes.Length) probes[index] = original;
        LightProbes.Baked = probes;
        _originals.Clear();
    }

    protected override void OnDisable() => RestoreOriginalProbes();

    private void Tint(SphericalHarmonics[] probes, LightProbeGroupSO? group, Color? color, float intensity)
    {
        if (group is null || color is not { } light) return;
        foreach (var place in group.Indexes)
        {
            var index = LightProbes.FirstOfScene + place;
            if (index >= probes.Length)
            {
                Log.Error($"Light probe index {index} out of range {probes.Length}!");
                continue;
            }
            _originals.TryAdd(index, probes[index]);
            probes[index].AddDirectionalLight(-Vector3.UnitY, light, intensity);
        }
    }
}
