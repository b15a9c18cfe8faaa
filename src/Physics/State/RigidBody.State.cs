/*
 * Passes the body's 23 entries to a state visitor: the horizon limit, m_v, m_w, then the pose row
 * by row. The call order is the vector's layout, so moving a call changes what a saved state
 * means.
 */
using FixMath;

namespace Vyro.Internal;

public sealed partial class RigidBody
{
    internal void VisitState<T>(ref T visitor) where T : struct, IStateVisitor
    {
        visitor.Owner("body");
        // Interpolation skips this entry, so the flag derived from it at the end then follows the
        // body's current limit.
        visitor.Exact("_alignToHorizonRestriction", ref _alignToHorizonRestriction);
        visitor.Entry("m_v.X", ref m_v.X);
        visitor.Entry("m_v.Y", ref m_v.Y);
        visitor.Entry("m_v.Z", ref m_v.Z);
        visitor.Entry("m_w.X", ref m_w.X);
        visitor.Entry("m_w.Y", ref m_w.Y);
        visitor.Entry("m_w.Z", ref m_w.Z);

        // The elements go into a copy, so m_matrix is not changed one element at a time; SetMatrix
        // receives the pose once all 16 are filled.
        Fix64Matrix4x4 pose = m_matrix;
        visitor.Entry("m_matrix.M11", ref pose.M11);
        visitor.Entry("m_matrix.M12", ref pose.M12);
        visitor.Entry("m_matrix.M13", ref pose.M13);
        visitor.Entry("m_matrix.M14", ref pose.M14);
        visitor.Entry("m_matrix.M21", ref pose.M21);
        visitor.Entry("m_matrix.M22", ref pose.M22);
        visitor.Entry("m_matrix.M23", ref pose.M23);
        visitor.Entry("m_matrix.M24", ref pose.M24);
        visitor.Entry("m_matrix.M31", ref pose.M31);
        visitor.Entry("m_matrix.M32", ref pose.M32);
        visitor.Entry("m_matrix.M33", ref pose.M33);
        visitor.Entry("m_matrix.M34", ref pose.M34);
        visitor.Entry("m_matrix.M41", ref pose.M41);
        visitor.Entry("m_matrix.M42", ref pose.M42);
        visitor.Entry("m_matrix.M43", ref pose.M43);
        visitor.Entry("m_matrix.M44", ref pose.M44);
        if (!visitor.Restores)
            return;
        SetMatrix(pose);
        // The limit applies from the launch on, which sets its angle.
        _alignToHorizon = _alignToHorizonRestriction > Fix64.Zero;
    }
}
