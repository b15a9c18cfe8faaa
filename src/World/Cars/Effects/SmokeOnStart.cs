using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Smoke of a spinning wheel. It follows the wheel but stays level, and is emitted while the wheel slips.</summary>
public sealed class SmokeOnStart : Component
{
    private ParticleSystem[]? _particles;
    private Transform? _parent;
    private Func<bool>? _getSmoke;
    private bool _isSmoke;

    [Authored(Optional = true)] public SceneObject? FxRoot { get; init; }

    public ParticleSystem[] Particles => _particles ??= [.. FxRoot?.GetAllBelow<ParticleSystem>(includeInactive: true) ?? []];

    /// <param name="smokeColor">Null keeps the colour of the template.</param>
    public void Init(Transform parent, Func<bool> getSmoke, Color? smokeColor)
    {
        (_parent, _getSmoke) = (parent, getSmoke);
        if (smokeColor is not { } color) return;
        foreach (var system in Particles) system.StartColor = color.WithAlpha(system.StartColor.A);
    }

    protected override void Update()
    {
        if (!_parent.Exists()) return;
        Transform.SetPose(_parent.Position, Rotation.Look(Vector3.Cross(_parent.Right, Vector3.UnitY)));

        var isSmoke = _getSmoke?.Invoke() == true;
        if (isSmoke == _isSmoke) return;
        _isSmoke = isSmoke;
        if (isSmoke) FxRoot?.SetActive(true);
        foreach (var system in Particles)
        {
            system.IsLooping = isSmoke;
            if (isSmoke) system.Play();
        }
    }

    protected override void OnDestroy() => _getSmoke = null;
}
