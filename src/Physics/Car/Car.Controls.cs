using FixMath;

namespace Vyro.Internal;

/// <summary>The inputs from driver and race, and the parameters set by the car's description.</summary>
public sealed partial class Car
{
    private Fix64 m_brakeVal;
    private Fix64 m_brakeFrontBalance = FConst.F0_6;
    private Fix64 m_maxBrakeTorque = new(2000);
    internal Fix64 m_ackerman;

    private float _brake;
    private float _handBrake;
    private bool _burnout;

    /// <summary>Number of sub-steps per step.</summary>
    public int integrationSteps
    {
        get => m_numIntSteps;
        set => m_numIntSteps = value;
    }

    /// <summary>Whether a step updates the body's position, or only its velocities.</summary>
    public bool positionIntegration
    {
        get => m_enablePosIntegration;
        set => m_enablePosIntegration = value;
    }

    public float starter
    {
        get => (float)m_starterWorks;
        set => m_starterWorks = (Fix64)value;
    }

    /// <summary>Switching it off stops the engine at once; switching it on does not start it.</summary>
    public bool ignition
    {
        get => m_ignition;
        set
        {
            m_ignition = value;
            m_cutOut |= !value;
        }
    }

    public bool isEngineWorks => !m_cutOut;

    public void ShutdownEngine()
    {
        currentRPM = 0;
        m_cutOut = true;
    }

    public Fix64 fCurrentRpm
    {
        get => m_wEngine * EngineToRpm;
        set => m_wEngine = value * RpmToEngine;
    }

    public float currentRPM
    {
        get => (float)fCurrentRpm;
        set => fCurrentRpm = (Fix64)value;
    }

    /// <summary>The engine's load from 0 to 1.</summary>
    public float load => (float)m_load;

    /// <summary>Angular acceleration about the vertical.</summary>
    public Fix64 angAccel => m_angAccel;

    /// <summary>The brake pedal from 0 to 1. The brake torque grows with its square.</summary>
    public float brake
    {
        get => _brake;
        set
        {
            _brake = value;
            m_brakeVal = (Fix64)value;
            Fix64 force = m_brakeVal * m_brakeVal;
            Fix64 rear = force * (Fix64.One - m_brakeFrontBalance) * m_maxBrakeTorque;
            Fix64 front = force * m_brakeFrontBalance * m_maxBrakeTorque;
            m_wheels[m_idRearLeft].m_wantBrakeTorque = rear;
            m_wheels[m_idRearRight].m_wantBrakeTorque = rear;
            m_wheels[m_idFrontLeft].m_wantBrakeTorque = front;
            m_wheels[m_idFrontRight].m_wantBrakeTorque = front;
        }
    }

    /// <summary>Acts on the rear wheels and opens an automatic clutch.</summary>
    public float handBrake
    {
        get => _handBrake;
        set
        {
            _handBrake = value;
            Fix64 torque = (Fix64)value * m_maxBrakeTorque;
            m_wheels[m_idRearLeft].m_handbrakeTorque = torque;
            m_wheels[m_idRearRight].m_handbrakeTorque = torque;
            if (m_autoClutch)
                clutch = MathF.Max(value, clutch);
        }
    }

    /// <summary>
    /// Whether the car is doing a burnout: it brakes, and the driven wheels spin without
    /// grip. The brake stays on afterwards until the next input.
    /// </summary>
    public bool burnout
    {
        get => _burnout;
        set
        {
            _burnout = value;
            brake = 1;
            if (!value)
            {
                foreach (Wheel wheel in m_wheels)
                    wheel.RestoreFriction();
            }
            else if (m_gearType != GearType.GEAR_0WD)
            {
                LeftDrivingWheel.SetFrictionForBurnout();
                RightDrivingWheel.SetFrictionForBurnout();
            }
        }
    }

    public bool useABS
    {
        get => m_useABS;
        set => m_useABS = value;
    }

    // These two take effect with the next brake input.
    public float brakeTorque { set => m_maxBrakeTorque = (Fix64)value; }
    public float brakeFrontBalance { set => m_brakeFrontBalance = (Fix64)value; }

    public float ackerman { set => m_ackerman = (Fix64)value; }
    public float frontStabSpringCoef { set => m_frontStabSpringCoef = (Fix64)value; }
    public float rearStabSpringCoef { set => m_rearStabSpringCoef = (Fix64)value; }
    public float aeroCx { set => m_aeroCx = (Fix64)value; }
    public float aeroSx { set => m_aeroSx = (Fix64)value; }
    public float aeroFrontDownforce { set => m_aeroFrontDownforce = (Fix64)value; }
    public float aeroRearDownforce { set => m_aeroRearDownforce = (Fix64)value; }

    public SuspensionType frontSuspensionType
    {
        get => m_frontSuspType;
        set => m_frontSuspType = value;
    }

    public SuspensionType rearSuspensionType
    {
        get => m_rearSuspType;
        set => m_rearSuspType = value;
    }

    /// <param name="type">The compound.</param>
    /// <param name="width">In millimetres.</param>
    /// <param name="prof">In percent of the width.</param>
    public void SetFrontTyreType(TyreType type, float width, float prof) =>
        SetTyreType(m_idFrontLeft, m_idFrontRight, type, (Fix64)width, (Fix64)prof);

    /// <inheritdoc cref="SetFrontTyreType"/>
    public void SetRearTyreType(TyreType type, float width, float prof) =>
        SetTyreType(m_idRearLeft, m_idRearRight, type, (Fix64)width, (Fix64)prof);

    private void SetTyreType(int left, int right, TyreType type, Fix64 width, Fix64 prof)
    {
        foreach (int id in (ReadOnlySpan<int>)[left, right])
        {
            Wheel wheel = m_wheels[id];
            wheel.pacejka.SetType(type, width, prof, wheel.m_maxRadius);
            wheel.fWidth = width * FConst.F0_001;
        }
    }
}
