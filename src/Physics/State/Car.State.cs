using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The car's state as a vector of 64-bit integers, from which a step continues to the last bit: raw fixed-point values,
/// two gears and a word of flags. Peers compare it entry by entry.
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
        var pass = new StateWriter(state);
        PassState(ref pass);
    }

    /// <param name="state">Holds the vector from <paramref name="idx"/> on.</param>
    /// <param name="idx">Moves on by the length of the vector.</param>
    public void SetState(IReadOnlyList<long> state, ref int idx)
    {
        RequireWhole(state, idx);
        var pass = new StateReader(state, idx);
        PassState(ref pass);
        idx = pass.Index;
    }

    /// <summary>Puts the car between two states for showing it. Switches, brake and nitro stay as they are.</summary>
    public void LerpState(IReadOnlyList<long> fromStates, IReadOnlyList<long> toStates, float lerp)
    {
        RequireWhole(fromStates, 0);
        RequireWhole(toStates, 0);
        var pass = new StateBlender(fromStates, toStates, lerp);
        PassState(ref pass);
    }

    /// <summary>A name for each entry of the vector.</summary>
    public static void GetStateNames(ICollection<string> names)
    {
        var pass = new StateNames(names);
        new Car().PassState(ref pass);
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

    // A vector that is too short would otherwise be half applied.
    private static void RequireWhole(IReadOnlyList<long> state, int idx)
    {
        if (idx < 0 || state.Count - idx < STATE_SIZE)
            throw new ArgumentException($"A car's state has {STATE_SIZE} entries, this one {state.Count - idx}.");
    }

    private void PassState<T>(ref T pass) where T : struct, IStatePass
    {
        pass.Owner("car");
        long flags = PackFlags();
        pass.Exact("m_useTC & car:m_autoClutch", ref flags);
        if (pass.Restores)
            UnpackFlags(flags);
        pass.Entry("m_rpmLowStandingStart", ref m_rpmLowStandingStart);
        pass.Entry("m_rpmHiStandingStart", ref m_rpmHiStandingStart);
        pass.Entry("m_wDiff", ref m_wDiff);
        pass.Entry("m_wDiffF", ref m_wDiffF);
        pass.Entry("m_wDiffR", ref m_wDiffR);
        pass.Entry("m_wEngine", ref m_wEngine);
        pass.Entry("m_steerAng", ref m_steerAng);
        pass.Entry("m_load", ref m_load);
        Engine.Accelerator.PassState(ref pass);
        Engine.Turbo.PassState(ref pass);

        pass.Owner("car");
        pass.Gear("m_targetGear", ref m_targetGear);
        pass.Gear("m_curGear", ref m_curGear);
        pass.Entry("m_gearTimer", ref m_gearTimer);
        pass.Entry("m_gearTimerClutch", ref m_gearTimerClutch);
        pass.Entry("m_clutch", ref m_clutch);
        pass.Exact("m_brakeVal", ref m_brakeVal);

        for (int i = 0; i < MAX_WHEELS; i++)
        {
            pass.Owner(s_wheelNames[i]);
            m_wheels[i].PassState(ref pass);
        }
        m_body.PassState(ref pass);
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
