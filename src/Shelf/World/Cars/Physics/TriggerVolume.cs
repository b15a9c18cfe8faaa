using Vantra;

namespace Vyro;

/// <summary>A box that notices each car that comes into it.</summary>
public abstract class TriggerVolume : Component
{
    private readonly HashSet<CarTrigger> _inside = [];

    /// <summary>In the object's own space.</summary>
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

/// <summary>At the ends of a tunnel.</summary>
public sealed class TunnelTriger : TriggerVolume
{
    public enum TriggerType { Enter = 0, Exit = 1 }

    /// <summary>Which end it is. Both tell of cars that come, none of cars that leave.</summary>
    [Authored] public TriggerType triggerType { get; set; }

    public event Action<TriggerType>? OnEnter;

    protected override void OnCarEnter() => OnEnter.Fire(triggerType);
}
