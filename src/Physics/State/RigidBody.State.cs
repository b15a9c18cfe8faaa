using FixMath;

namespace Vyro.Internal;

public sealed partial class RigidBody
{
    internal void PassState<T>(ref T pass) where T : struct, IStatePass
    {
        pass.Owner("body");
        pass.Exact("_alignToHorizonRestriction", ref _alignToHorizonRestriction);
        pass.Entry("m_v.X", ref m_v.X);
        pass.Entry("m_v.Y", ref m_v.Y);
        pass.Entry("m_v.Z", ref m_v.Z);
        pass.Entry("m_w.X", ref m_w.X);
        pass.Entry("m_w.Y", ref m_w.Y);
        pass.Entry("m_w.Z", ref m_w.Z);

        Fix64Matrix4x4 pose = m_matrix;
        pass.Entry("m_matrix.M11", ref pose.M11);
        pass.Entry("m_matrix.M12", ref pose.M12);
        pass.Entry("m_matrix.M13", ref pose.M13);
        pass.Entry("m_matrix.M14", ref pose.M14);
        pass.Entry("m_matrix.M21", ref pose.M21);
        pass.Entry("m_matrix.M22", ref pose.M22);
        pass.Entry("m_matrix.M23", ref pose.M23);
        pass.Entry("m_matrix.M24", ref pose.M24);
        pass.Entry("m_matrix.M31", ref pose.M31);
        pass.Entry("m_matrix.M32", ref pose.M32);
        pass.Entry("m_matrix.M33", ref pose.M33);
        pass.Entry("m_matrix.M34", ref pose.M34);
        pass.Entry("m_matrix.M41", ref pose.M41);
        pass.Entry("m_matrix.M42", ref pose.M42);
        pass.Entry("m_matrix.M43", ref pose.M43);
        pass.Entry("m_matrix.M44", ref pose.M44);
        if (!pass.Restores)
            return;
        SetMatrix(pose);
        // The limit has an angle from the launch on, and only then.
        _alignToHorizon = _alignToHorizonRestriction > Fix64.Zero;
    }
}
