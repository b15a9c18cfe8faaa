using Vantra;

namespace Vyro;

/// <summary>A box that detects cars entering it.</summary>
public abstract class TriggerVolume : Component
{
    private readonly HashSet<CarTrigger> _inside = [];

    /// <summary>In local space.</summary>
    [Authored] public Box Bounds { get; set; }

    protected abstract void OnCarEnter();

    protected override void FixedUpdate()
    {
        var box = Bounds.Transform(Transform.LocalToWorld);
        foreach (var car in Scenes.FindAll<CarTrigger>())
        {
            if (!box.Overlaps(car.WorldBounds)) _inside.Remove(car);
            else if (_inside.Add(car)) OnCarEnter();
        }
    }
}

/// <summary>Detects cars at the ends of a tunnel.</summary>
public sealed class TunnelTriger : TriggerVolume
{
    public enum TriggerType { Enter = 0, Exit = 1 }

    /// <summary>Which end of the tunnel it is. Both report cars that enter the box, but not those that leave it.</summary>
    [Authored] public TriggerType triggerType { get; set; }

    public event Action<TriggerType>? OnEnter;

    protected override void OnCarEnter() => OnEnter.Fire(triggerType);
}
