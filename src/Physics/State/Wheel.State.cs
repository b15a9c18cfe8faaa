namespace Vyro.Internal;

/// <summary>
/// The wheel's part of the car's state. Values that are missing here are recomputed in the
/// next step. The grip that is saved during a burnout is not included.
/// </summary>
public sealed partial class Wheel
{
    internal void VisitState<T>(ref T visitor) where T : struct, IStateVisitor
    {
        visitor.Entry("curRadius", ref m_radius);
        visitor.Entry("curSpringLen", ref CurSpringLen);
        visitor.Entry("damperSpeed", ref m_damperSpeed);
        visitor.Entry("brakeTorque", ref m_wantBrakeTorque);
        visitor.Entry("w0", ref m_w0);
        visitor.Entry("w", ref m_w);
        visitor.Entry("rollAngle", ref m_rollAngle);
        visitor.Entry("rollTyreAngle", ref m_rollTyreAngle);
        visitor.Entry("longtitudeForce", ref m_longtitudeForce);
        visitor.Entry("longtitudeFricForce", ref m_longtitudeFricForce);
        visitor.Entry("eps", ref m_eps);
        visitor.Entry("transTorque", ref m_transTorque);
        visitor.Entry("sr", ref m_sr);
        visitor.Entry("sa", ref m_sa);
        visitor.Entry("sideOffset", ref m_sideOffset);
        visitor.Entry("sideTyreOffset", ref m_sideTyreOffset);
        visitor.Entry("BestSlipAngle", ref m_pacejka.m_params.m_bestSlipAngle);
        visitor.Entry("BestSlipRatio", ref m_pacejka.m_params.m_bestSlipRatio);
        visitor.Entry("FricMult", ref m_pacejka.m_params.m_fricMult);
    }
}
