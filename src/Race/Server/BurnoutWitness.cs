using FixMath;

namespace QVX.Race;

/// <summary>
/// Hears a player's pedal while his tyres burn. Revs that nobody gave have heated no tyres, so what he says of their heat counts only
/// as far as the pedal bears it out.
/// </summary>
internal sealed class BurnoutWitness
{
    /// <summary>Revs outlast a tap on the pedal, and some of its packets are lost.</summary>
    private const int Lasts = 50;

    /// <summary>Ticks of perfect revs that make the tyres as hot as they get.</summary>
    private const int FullHeat = 400;

    private static readonly Fix64 Pressed = (Fix64)0.02;

    private long _last = long.MinValue / 2;
    private long _burnt;

    public void Hear(Fix64 pedal, long tick)
    {
        if (pedal < Pressed) return;
        _burnt += Math.Clamp(tick - _last, 0, Lasts);
        _last = tick;
    }

    public Fix64 Limit(Fix64 claimed)
    {
        var most = InputLimits.MaxBurnout * (Fix64)Math.Min(_burnt, FullHeat) / (Fix64)FullHeat;
        return Fix64.Min(InputLimits.Burnout(claimed), most);
    }
}
