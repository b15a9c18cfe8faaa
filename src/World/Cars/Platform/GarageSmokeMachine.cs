using Vantra;

namespace Q2X.Dealer;

/// <summary>Shows the smoke of a car's tyres while the player selects its colour.</summary>
public sealed class GarageSmokeMachine : Component
{
    private ParticleSystem[] _particles = [];
    private bool _isStarted;

    public void SetStart(bool start)
    {
        if (start == _isStarted) return;
        _isStarted = start;
        foreach (var system in _particles)
        {
            if (start) system.Object.SetActive(true);
            if (start) system.Play();
            else if (Object.ActiveInHierarchy) system.Stop();
            else system.Object.SetActive(false); // otherwise it would continue when its place is shown again
        }
    }

    public void ChangeColor(Color color)
    {
        if (!_isStarted) return;
        foreach (var system in _particles) system.StartColor = color;
    }

    /// <summary>Otherwise smoke in the last colour would still hang there when the player returns.</summary>
    protected override void OnDisable()
    {
        foreach (var system in _particles) system.Clear();
    }

    protected override void OnWake() => _particles = [.. Object.GetAllBelow<ParticleSystem>(includeInactive: true)];
}
