using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>The light probes round a car's place in a scene.</summary>
public sealed record LightProbeGroupSO(IReadOnlyList<int> Indexes);

/// <summary>In a scene with baked light: lets the probes round the cars shine in the colour of their underglow.</summary>
public sealed class CarUnderglowLightProbesApplier : Component
{
    private readonly Dictionary<int, SphericalHarmonics> _originals = [];

    [Authored(Optional = true)] public LightProbeGroupSO? PlayerLightProbeGroup { get; init; }
    [Authored] public float PlayerIntensity { get; init; } = 3.5f;
    [Authored(Optional = true)] public LightProbeGroupSO? OpponentLightProbeGroup { get; init; }
    [Authored] public float OpponentIntensity { get; init; } = 3.5f;

    /// <summary>Adds to what the probes hold at present; restore them first.</summary>
    public void Apply(Color? playerColor, Color? opponentColor)
    {
        var probes = LightProbes.Baked;
        if (probes.Length == 0) return;
        Tint(probes, PlayerLightProbeGroup, playerColor, PlayerIntensity);
        Tint(probes, OpponentLightProbeGroup, opponentColor, OpponentIntensity);
        LightProbes.Baked = probes;
    }

    /// <summary>Puts back those that were tinted: another scene may have added its own meanwhile.</summary>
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
