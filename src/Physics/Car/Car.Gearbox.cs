using FixMath;

namespace Vyro.Internal;

/// <summary>Clutch and gearbox. Internally, a gear is its index in the table of ratios: 0 is reverse, 1 neutral, n + 1 forward gear n.</summary>
public sealed partial class Car
{
    public const int MAX_GEARRATIO = 27;
    public const int MAX_CLUTCH_SAMPLES = 32;
    private const int Neutral = 1;

    private readonly Fix64[] m_gearRatio = DefaultGearRatios();
    private Fix64 m_diffRatio = (Fix64)5.42;
    private int m_numGears = 6;

    private int m_curGear = 2;
    private int m_targetGear = 2;
    private Fix64 m_gearShiftingDelay = FConst.F0_25;
    private Fix64 m_gearTimer;
    private Fix64 m_gearTimerClutch;

    private GearShiftType m_gearShiftType = GearShiftType.Auto;
    private Fix64 m_engineGearUpRPM = new(3500);
    private Fix64 m_engineGearDnRPM = new(2000);

    // The clutch pedal: 0 is up (engaged), 1 is down (disengaged). The map gives the share of the clutch's capacity that is lost.
    private readonly Fix64[] m_clutchCurveX = new Fix64[MAX_CLUTCH_SAMPLES];
    private readonly Fix64[] m_clutchCurveY = new Fix64[MAX_CLUTCH_SAMPLES];
    private int m_clutchCurveNumSamples;
    private Fix64 m_clutch = FConst.F0_5;
    private Fix64 m_maxClutchTorque = new(500);
    private bool m_autoClutch = true;

    // Engine speeds between which the automatic clutch slips at the start.
    private Fix64 m_rpmLowStandingStart = new(2200);
    private Fix64 m_rpmHiStandingStart = new(2900);

    /// <summary>The clutch, from 0 (engaged) to 1 (disengaged).</summary>
    public float clutch
    {
        get => (float)m_clutch;
        set => m_clutch = (Fix64)value;
    }

    public bool autoClutch
    {
        get => m_autoClutch;
        set => m_autoClutch = value;
    }

    public float clutchMaxTorque
    {
        get => (float)m_maxClutchTorque;
        set => m_maxClutchTorque = (Fix64)value;
    }

    public float standingStartRPMDown
    {
        get => (float)m_rpmLowStandingStart;
        set => m_rpmLowStandingStart = (Fix64)value;
    }

    public float standingStartRPMUp
    {
        get => (float)m_rpmHiStandingStart;
        set => m_rpmHiStandingStart = (Fix64)value;
    }

    /// <summary>
    /// -1 is reverse, 0 neutral, anything else the forward gear. During a shift, this is the gear
    /// being engaged. Setting a gear that the car does not have is ignored.
    /// </summary>
    public int gear
    {
        get => m_targetGear - 1;
        set
        {
            int index = value + 1;
            if (index >= 0 && index <= m_numGears + 1 && index != m_curGear && index != m_targetGear)
                StartShift(index);
        }
    }

    public bool isShifting => m_gearTimer != Fix64.Zero;

    /// <summary>Number of forward gears.</summary>
    public int numGears
    {
        get => m_numGears;
        set => m_numGears = Math.Clamp(value, 1, MAX_GEARRATIO - 2);
    }

    public float finaldrive
    {
        get => (float)m_diffRatio;
        set => m_diffRatio = (Fix64)value;
    }

    public GearShiftType gearShifting
    {
        get => m_gearShiftType;
        set => m_gearShiftType = value;
    }

    /// <summary>Duration of a shift in seconds.</summary>
    public float gearShiftingDelay
    {
        get => (float)m_gearShiftingDelay;
        set => m_gearShiftingDelay = (Fix64)value;
    }

    public float gearBoxUpLimitRPM
    {
        get => (float)m_engineGearUpRPM;
        set => m_engineGearUpRPM = (Fix64)value;
    }

    public float gearBoxDownLimitRPM
    {
        get => (float)m_engineGearDnRPM;
        set => m_engineGearDnRPM = (Fix64)value;
    }

    /// <summary>Shifts up and lifts the throttle. The caller has to set the pedal again after the shift.</summary>
    public void GearUp()
    {
        if (m_curGear == m_numGears + 1)
            return;
        StartShift(m_curGear + 1);
        LiftThrottle();
    }

    public void GearDown()
    {
        if (m_curGear != 0)
            StartShift(m_curGear - 1);
    }

    /// <param name="num">0 for reverse, else the forward gear.</param>
    /// <param name="val">The ratio; its sign does not matter.</param>
    public void SetGearRatio(int num, float val)
    {
        if (num <= 0)
            m_gearRatio[0] = (Fix64)(-MathF.Abs(val));
        else if (num + 1 < MAX_GEARRATIO)
            m_gearRatio[num + 1] = (Fix64)MathF.Abs(val);
    }

    public float GetGearRatio(int num)
    {
        int index = num < 1 ? 0 : num + 1;
        return index < MAX_GEARRATIO ? MathF.Abs((float)m_gearRatio[index]) : 0;
    }

    public void SetClutchMapCurveNumSamples(int nSamples) =>
        m_clutchCurveNumSamples = Math.Min(nSamples, MAX_CLUTCH_SAMPLES);

    public void SetClutchMapCurveSample(int i, float x, float y)
    {
        if (i < 0 || i >= m_clutchCurveNumSamples)
            return;
        m_clutchCurveX[i] = (Fix64)x;
        m_clutchCurveY[i] = (Fix64)y;
    }

    /// <summary>Completes a curve. Does nothing, because each sample takes effect as soon as it is set.</summary>
    public void SetClutchMapCurveFinalize() { }

    /// <summary>Returns the torque that the clutch can transmit at its current position.</summary>
    public Fix64 GetClutchTorque()
    {
        Fix64 pedal = Fix64.Clamp(m_clutch, Fix64.Zero, Fix64.One);
        if (m_clutchCurveNumSamples <= 1)
        {
            Fix64 engaged = Fix64.One - pedal;
            return m_maxClutchTorque * engaged * engaged;
        }

        int i = 0;
        while (i + 1 < m_clutchCurveNumSamples - 1 && m_clutchCurveX[i + 1] <= pedal)
            i++;
        Fix64 lost = m_clutchCurveY[i];
        if (pedal >= m_clutchCurveX[i])
        {
            lost += (pedal - m_clutchCurveX[i]) * (m_clutchCurveY[i + 1] - m_clutchCurveY[i]) /
                (m_clutchCurveX[i + 1] - m_clutchCurveX[i]);
        }
        return m_maxClutchTorque * (Fix64.One - Fix64.Max(lost, Fix64.Zero));
    }

    private static Fix64[] DefaultGearRatios()
    {
        var ratios = new Fix64[MAX_GEARRATIO];
        ReadOnlySpan<Fix64> defaults =
            [-FConst.F3, Fix64.Zero, FConst.F4, FConst.F3, FConst.F2, Fix64.One, FConst.F0_7, FConst.F0_5];
        for (int i = 0; i < defaults.Length; i++)
            ratios[i] = defaults[i] * FConst.F1_3;
        return ratios;
    }

    /// <summary>Sets a curve close to the square of the pedal position.</summary>
    private void SetClutchDefaultCurve()
    {
        SetClutchMapCurveNumSamples(4);
        SetClutchMapCurveSample(0, 0, 0);
        SetClutchMapCurveSample(1, 0.3f, 0.09f);
        SetClutchMapCurveSample(2, 0.5f, 0.25f);
        SetClutchMapCurveSample(3, 1, 1);
    }

    private void LiftThrottle() =>
        Engine.Accelerator.InputRawValue((fCurrentRpm / Engine.RevLimiterRpm - FConst.F0_11).RawValue);

    private void StartShift(int index)
    {
        m_targetGear = index;
        m_gearTimer = m_gearTimerClutch = m_gearShiftingDelay;
    }

    /// <summary>Updates the automatic clutch, the gear and the accelerator. Called in every sub-step.</summary>
    private void ProcessClutch(Fix64 dtSmall)
    {
        Fix64 drop = GetDropAccelerationForTractionControl();
        if (m_autoClutch)
            UpdateAutoClutch(dtSmall, ref drop);
        else
            m_curGear = m_targetGear;

        bool overRevs = fCurrentRpm > Engine.RevLimiterRpm + Engine.RevLimiterRpm * FConst.F0_01;
        Engine.Accelerator.Update(dtSmall, drop, overRevs);
    }

    private void UpdateAutoClutch(Fix64 dtSmall, ref Fix64 drop)
    {
        Fix64 rpm = fCurrentRpm, low = m_rpmLowStandingStart, high = m_rpmHiStandingStart;
        if (m_vcLen > FConst.F10)
        {
            low *= FConst.F0_35;
            high *= FConst.F0_35;
        }

        // Engage, but let the clutch slip while the engine speed is in the launch window.
        Fix64 old = m_clutch, rate = dtSmall * FConst.F6;
        Fix64 pedal = old - rate;
        if (rpm >= low && rpm < high)
        {
            Fix64 slip = Fix64.One - (rpm - low) / (high - low) * (Fix64.One - drop);
            if (slip >= old)
                pedal = slip;
            // Here traction control acts through the clutch, so it must not cut the fuel.
            drop = Fix64.Zero;
        }
        m_clutch = Fix64.Clamp(Fix64.Clamp(pedal, Fix64.Zero, Fix64.One), old - rate, old + rate);

        if (m_gearTimer != Fix64.Zero)
            UpdateShift(Fix64.One - m_gearTimer / m_gearShiftingDelay);
        else
            m_curGear = m_targetGear;

        // Below the window, the engine would stall with an engaged clutch.
        if (rpm < low)
            m_clutch = Fix64.One;
    }

    /// <summary>Disengages the clutch, changes the gear and engages the clutch again.</summary>
    private void UpdateShift(Fix64 progress)
    {
        if (progress < FConst.F0_3)
        {
            m_clutch = progress / FConst.F0_3;
        }
        else if (progress < FConst.F0_7)
        {
            m_clutch = Fix64.One;
        }
        else
        {
            m_clutch = Fix64.One - (progress - FConst.F0_7) / FConst.F0_3;
            m_curGear = m_targetGear;
        }
    }

    private void ShiftAutomatically(Fix64 rpm, Fix64 dt)
    {
        if (m_gearShiftType != GearShiftType.Auto || m_curGear == Neutral)
            return;
        m_waitShift = Fix64.Max(m_waitShift - dt, Fix64.Zero);
        if (m_waitShift != Fix64.Zero || m_gearTimer != Fix64.Zero || m_gearTimerClutch != Fix64.Zero)
            return;

        if (rpm > m_engineGearUpRPM && m_curGear > Neutral && m_clutch < FConst.F0_7)
        {
            GearUp();
            m_waitShift = Fix64.One;
        }
        else if (rpm < m_engineGearDnRPM && m_curGear > Neutral + 1)
        {
            GearDown();
            m_waitShift = Fix64.One;
        }
    }
}
