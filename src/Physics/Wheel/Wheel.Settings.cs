/*
 * Carries settings and results between callers and the fixed-point fields that the simulation
 * reads. Plain setters convert and store; those for radius, width, pressure and mass also refresh
 * derived values. Spring length, spring rate, toe and camber keep a second copy in single
 * precision, and both copies must change together. Forces and camber are summed during the
 * sub-steps and read as means only after PostUpdate.
 */
using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>The properties of the wheel's interface: single precision outside, fixed point inside.</summary>
public sealed partial class Wheel
{
    // Stored in single precision, so that these properties return exactly the value that was set.
    private float _toeIn;
    private float _camberFixed;
    /// <summary>
    /// Must match the initial m_maxSpringLen, since the getter returns this copy while the
    /// suspension uses the other.
    /// </summary>
    private float _maxSpringLen = 0.2f;
    private float _springCoef = 10000;

    private Fix64 m_absorbCoef = (Fix64)4000;

    public bool enabled
    {
        get => m_enabled;
        set => m_enabled = value;
    }

    public bool leftHanded
    {
        get => m_leftHanded;
        set => m_leftHanded = value;
    }

    public float additionalRollingFriction
    {
        get => (float)m_addRollFric;
        set => m_addRollFric = (Fix64)value;
    }

    public float deformOffset
    {
        get => (float)m_deformOffset;
        set => m_deformOffset = (Fix64)value;
    }

    public float deformAngle
    {
        get => (float)m_deformAngle;
        set => m_deformAngle = (Fix64)value;
    }

    public double radius
    {
        set
        {
            m_maxRadius = (Fix64)value;
            UpdateThickness();
        }
    }

    public double width => (double)m_width;

    public Fix64 fWidth
    {
        set
        {
            m_width = value;
            UpdateThickness();
        }
    }

    /// <summary>
    /// The mass must not be 0, as its inverse is taken here. Set the radius first, because the
    /// inertia uses the radius of this moment: 20 kg at 0.3 m give 20 * 0.09 * 0.7 = 1.26.
    /// </summary>
    public double mass
    {
        get => (float)m_mass;
        set
        {
            m_mass = (Fix64)value;
            m_invMass = Fix64.One / m_mass;
            m_inertia = m_mass * m_maxRadius * m_maxRadius * FConst.F0_7;
        }
    }

    public float tyrePressure
    {
        get => (float)m_tyrePressure;
        set
        {
            m_tyrePressure = (Fix64)value;
            UpdateThickness();
        }
    }

    public float maxSpringLen
    {
        get => _maxSpringLen;
        set
        {
            _maxSpringLen = value;
            m_maxSpringLen = (Fix64)value;
        }
    }

    public float springCoef
    {
        get => _springCoef;
        set
        {
            _springCoef = value;
            m_springCoef = (Fix64)value;
        }
    }

    public float absorbCoef
    {
        get => (float)m_absorbCoef;
        set => m_absorbCoef = (Fix64)value;
    }

    public float rollAngle
    {
        get => (float)m_rollAngle;
        set => m_rollAngle = (Fix64)value;
    }

    public float w => (float)m_w;
    public float w0 => (float)m_w0;
    public float sa => (float)m_sa;
    public float sr => (float)m_sr;

    public Vector3 longForce => (Vector3)m_sumLongForce;
    public Vector3 latForce => (Vector3)m_sumLatForce;
    public Vector3 vertForce => (Vector3)m_sumVertForce;
    public float alignMom => (float)m_sumAlignMom;
    public float currentCamber => (float)m_sumCamber;

    /// <summary>
    /// A value set between SetFrictionForBurnout and RestoreFriction is lost, because the latter
    /// writes back the saved grip.
    /// </summary>
    public float frictionMultiplier
    {
        get => (float)m_pacejka.FricMult;
        set => m_pacejka.FricMult = (Fix64)value;
    }

    public void AddFrictionMultiplier(Fix64 rawValue) => m_pacejka.FricMult += rawValue;

    public float toeIn
    {
        get => _toeIn;
        set
        {
            _toeIn = value;
            m_toeIn = (Fix64)value;
        }
    }

    public float camber
    {
        get => _camberFixed;
        set
        {
            _camberFixed = value;
            m_camberFixed = (Fix64)value;
        }
    }

    /// <summary>
    /// The simulation keeps the exact fixed-point value; only the copy read through camber is
    /// rounded.
    /// </summary>
    public Fix64 camberFixed
    {
        set
        {
            m_camberFixed = value;
            _camberFixed = (float)value;
        }
    }

    public float caster
    {
        get => (float)Caster;
        set => Caster = (Fix64)value;
    }

    /// <summary>
    /// Damper rate up to a speed of 0.1; fastBump covers just the part beyond. At 0.3 the default
    /// rates give 0.1 * 2000 + 0.2 * 1000 = 400 N.
    /// </summary>
    public float slowBump
    {
        get => (float)m_slowBump;
        set => m_slowBump = (Fix64)value;
    }

    public float fastBump
    {
        get => (float)m_fastBump;
        set => m_fastBump = (Fix64)value;
    }

    public float slowRebound
    {
        get => (float)m_slowRebound;
        set => m_slowRebound = (Fix64)value;
    }

    public float fastRebound
    {
        get => (float)m_fastRebound;
        set => m_fastRebound = (Fix64)value;
    }

    /// <summary>
    /// Until the wheel is enabled, every phase of a step returns at once and GetRayTracePoints
    /// yields no ray.
    /// </summary>
    public void Activate(Vector3 topPosition)
    {
        m_enabled = true;
        TopPosition = (Fix64Vector3)topPosition;
    }

    /// <summary>
    /// Prof counts as a percentage of the width: 50 at 0.2 m gives 0.1 m. The tyre's stiffness is
    /// divided by this thickness, so neither factor may be 0.
    /// </summary>
    private void UpdateThickness() => m_tyreThickness = m_pacejka.Prof * FConst.F0_01 * m_width;
}
