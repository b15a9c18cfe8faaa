using System.Numerics;

namespace Vantra;

/// <summary>Blows along its object's forward, everywhere.</summary>
public sealed class WindZone : Component
{
    private sealed class Zones
    {
        public List<WindZone> List { get; } = [];
    }

    /// <summary>Metres a second.</summary>
    [Authored] public float Main { get; set; } = 1;

    internal static Vector3 Total
    {
        get
        {
            var wind = Vector3.Zero;
            foreach (var zone in GameLoop.Current.Part<Zones>().List) wind += zone.Transform.Forward * zone.Main;
            return wind;
        }
    }

    protected internal override void OnEnable() => GameLoop.Current.Part<Zones>().List.Add(this);
    protected internal override void OnDisable() => GameLoop.Current.Part<Zones>().List.Remove(this);
}
