using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The car's state as a vector of 64-bit integers: raw fixed-point values, two gears and a flag word. A simulation that
/// continues from it gives the same results to the last bit. Peers compare it entry by entry.
/// </summary>
public sealed partial class Car
{
    /// <summary>Length of the vector.</summary>
    public const int STATE_SIZE = 120;

    // The flag word: two switches, a bit for each tyre that has slid, and the nitro.
    private const int AutoClutchBit = 1;
    private const int SlidBits = 2;
    private const int NitroBits = SlidBits + MAX_WHEELS;

    private static readonly string[] s_wheelNames = Enum.GetNames<WheelIndex>();

    public void GetState(ICollection<long> state)
    {
        var visitor = new StateWriter(state);
        VisitState(ref visitor);
    }

    /// <param name="state">Contains the vector, starting at <paramref name="idx"/>.</param>
    /// <param name="idx">Advanced by the length of the vector.</param>
    public void SetState(IReadOnlyList<long> state, ref int idx)
    {
        RequireComplete(state, idx);
        var visitor = new StateReader(state, idx);
        VisitState(ref visitor);
        idx = visitor.Index;
        TryActivateAutoTractionControl(); // not in the vector; calculated from the wheels, it may switch a step earlier than on the car that wrote it
        // The vector contains the pedal of the last step. A shift up since then has lifted it.
        if (m_targetGear > m_curGear && m_gearTimer == m_gearShiftingDelay)
            LiftThrottle();
    }

    /// <summary>Interpolates between two states for drawing. Switches, brake and nitro are not changed.</summary>
    public void LerpState(IReadOnlyList<long> fromStates, IReadOnlyList<long> toStates, float lerp)
    {
        RequireComplete(fromStates, 0);
        RequireComplete(toStates, 0);
        var visitor = new StateInterpolator(fromStates, toStates, lerp);
        VisitState(ref visitor);
    }

    /// <summary>Lists a name for each entry of the vector.</summary>
    public static void GetStateNames(ICollection<string> names)
    {
        var visitor = new StateNames(names);
        new Car().VisitState(ref visitor);
    }

    public void LogState()
    {
        var state = new List<long>(STATE_SIZE);
        var names = new List<string>(STATE_SIZE);
        GetState(state);
        GetStateNames(names);
        IEnumerable<string> lines = names.Zip(state, (name, value) => $"{name}={Fix64.FromRaw(value)}");
        DebugLog.Info(string.Join('\n', lines.Prepend("LogState")), force: true);
    }

    // Otherwise a vector that is too short would be applied in part.
    private static void RequireComplete(IReadOnlyList<long> state, int idx)
    {
        if (idx < 0 || state.Count - idx < STATE_SIZE)
            throw new ArgumentException($"The state of a car has {STATE_SIZE} entries, but {state.Count - idx} were given.");
    }

    private void VisitState<T>(ref T visitor) where T : struct, IStateVisitor
    {
        visitor.Owner("car");
        long flags = PackFlags();
        visitor.Exact("m_useTC & car:m_autoClutch", ref flags);
        if (visitor.Restores)
            UnpackFlags(flags);
        visitor.Entry("m_rpmLowStandingStart", ref m_rpmLowStandingStart);
        visitor.Entry("m_rpmHiStandingStart", ref m_rpmHiStandingStart);
        visitor.Entry("m_wDiff", ref m_wDiff);
        visitor.Entry("m_wDiffF", ref m_wDiffF);
        visitor.Entry("m_wDiffR", ref m_wDiffR);
        visitor.Entry("m_wEngine", ref m_wEngine);
        visitor.Entry("m_steerAng", ref m_steerAng);
        visitor.Entry("m_load", ref m_load);
        Engine.Accelerator.VisitState(ref visitor);
        Engine.Turbo.VisitState(ref visitor);

        visitor.Owner("car");
        visitor.Gear("m_targetGear", ref m_targetGear);
        visitor.Gear("m_curGear", ref m_curGear);
        visitor.Entry("m_gearTimer", ref m_gearTimer);
        visitor.Entry("m_gearTimerClutch", ref m_gearTimerClutch);
        visitor.Entry("m_clutch", ref m_clutch);
        visitor.Exact("m_brakeVal", ref m_brakeVal);

        for (int i = 0; i < MAX_WHEELS; i++)
        {
            visitor.Owner(s_wheelNames[i]);
            m_wheels[i].VisitState(ref visitor);
        }
        m_body.VisitState(ref visitor);
    }

    private long PackFlags()
    {
        long flags = (m_useTC ? 1L : 0) | (m_autoClutch ? 1L << AutoClutchBit : 0);
        for (int i = 0; i < MAX_WHEELS; i++)
            flags |= m_wheels[i].pacejka.HasSlid ? 1L << (SlidBits + i) : 0;
        return flags | (Engine.Nitro.PackState() << NitroBits);
    }

    private void UnpackFlags(long flags)
    {
        m_useTC = (flags & 1) != 0;
        m_autoClutch = (flags & (1L << AutoClutchBit)) != 0;
        for (int i = 0; i < MAX_WHEELS; i++)
            m_wheels[i].pacejka.RestoreSlid((flags & (1L << (SlidBits + i))) != 0);
        Engine.Nitro.UnpackState(flags >> NitroBits);
    }
}
