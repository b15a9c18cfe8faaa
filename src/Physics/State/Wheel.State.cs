namespace Vyro.Internal;

/// <summary>
/// The wheel's part of the car's state. What is missing here, the next step works out anew. A burnout's kept grip is
/// not part of it.
/// </summary>
public sealed partial class Wheel
{
    internal void PassState<T>(ref T pass) where T : struct, IStatePass
    {
        pass.Entry("curRadius", ref m_radius);
        pass.Entry("curSpringLen", ref CurSpringLen);
        pass.Entry("damperSpeed", ref m_damperSpeed);
        pass.Entry("brakeTorque", ref m_wantBrakeTorque);
        pass.Entry("w0", ref m_w0);
        pass.Entry("w", ref m_w);
        pass.Entry("rollAngle", ref m_rollAngle);
        pass.Entry("rollTyreAngle", ref m_rollTyreAngle);
        pass.Entry("longtitudeForce", ref m_longtitudeForce);
        pass.Entry("longtitudeFricForce", ref m_longtitudeFricForce);
        pass.Entry("eps", ref m_eps);
        pass.Entry("transTorque", ref m_transTorque);
        pass.Entry("sr", ref m_sr);
        pass.Entry("sa", ref m_sa);
        pass.Entry("sideOffset", ref m_sideOffset);
        pass.Entry("sideTyreOffset", ref m_sideTyreOffset);
        pass.Entry("BestSlipAngle", ref m_pacejka.m_params.m_bestSlipAngle);
        pass.Entry("BestSlipRatio", ref m_pacejka.m_params.m_bestSlipRatio);
        pass.Entry("FricMult", ref m_pacejka.m_params.m_fricMult);
    }
}
