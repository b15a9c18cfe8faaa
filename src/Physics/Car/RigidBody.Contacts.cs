using FixMath;

namespace Vyro.Internal;

/// <summary>Computes the impulses of collisions. The caller applies them.</summary>
public sealed partial class RigidBody
{
    /// <summary>Returns the impulse along a normal that stops a point of the body in that direction.</summary>
    public Fix64Vector3 GetBrakingImpulse(Fix64Vector3 c, Fix64Vector3 n) => CalcImpulse(c, n, GetVelocity(c));

    /// <summary>Returns the impulse along a normal that adds <paramref name="dv"/> to a point's velocity in that direction.</summary>
    public Fix64Vector3 GetDeltaImpulse(Fix64Vector3 c, Fix64Vector3 n, Fix64Vector3 dv) => CalcImpulse(c, n, -dv);

    /// <summary>Computes the impulse between two bodies that changes their relative velocity at a shared point.</summary>
    /// <param name="a">One body.</param>
    /// <param name="b">The other.</param>
    /// <param name="r1">The point from the centre of mass of <paramref name="a"/>.</param>
    /// <param name="r2">The point from the centre of mass of <paramref name="b"/>.</param>
    /// <param name="delta_v">The wanted change.</param>
    /// <param name="Fdt">The impulse.</param>
    /// <returns>Always 0.</returns>
    public static int SolveImpulseDynamic(
        RigidBody a, RigidBody b, Fix64Vector3 r1, Fix64Vector3 r2, Fix64Vector3 delta_v, out Fix64Vector3 Fdt)
    {
        Fix64Matrix4x4 response = Fix64Matrix4x4.MatrixAdd3x3(a.ResponseAt(r1), b.ResponseAt(r2));
        Fix64 mass = a.m_invMass + b.m_invMass;
        return SolveCramer(
            new(mass + response.M11, response.M21, response.M31),
            new(response.M12, mass + response.M22, response.M32),
            new(response.M13, response.M23, mass + response.M33),
            delta_v, out Fdt);
    }

    /// <summary>Solves c0·x + c1·y + c2·z = b. Dependent columns divide by zero.</summary>
    /// <returns>Always 0.</returns>
    public static int SolveCramer(Fix64Vector3 c0, Fix64Vector3 c1, Fix64Vector3 c2, Fix64Vector3 b, out Fix64Vector3 x)
    {
        Fix64 inverse = Fix64.One / Determinant(c0, c1, c2);
        x = new Fix64Vector3(Determinant(b, c1, c2), Determinant(c0, b, c2), Determinant(c0, c1, b)) * inverse;
        return 0;
    }

    public static Fix64 Determinant(Fix64Vector3 c0, Fix64Vector3 c1, Fix64Vector3 c2) =>
        Fix64Vector3.Dot(c0, Fix64Vector3.Cross(c1, c2));

    /// <summary>Returns the moment of inertia about a direction in world space.</summary>
    public Fix64 GetInertiaDir(Fix64Vector3 dir)
    {
        Fix64Vector3 d = Fix64Matrix4x4.MultiplyVector(m_invMatrix, dir);
        Inertia i = m_inertia;
        Fix64 moments = i.Ixx * d.X * d.X + i.Iyy * d.Y * d.Y + i.Izz * d.Z * d.Z;
        Fix64 products = i.Ixy * d.X * d.Y + i.Ixz * d.X * d.Z + i.Iyz * d.Y * d.Z;
        return moments + products * FConst.F2;
    }

    private Fix64Vector3 CalcImpulse(Fix64Vector3 c, Fix64Vector3 n, Fix64Vector3 velocity)
    {
        Fix64Vector3 r = c - m_worldCM;
        Fix64Vector3 turn = Fix64Matrix4x4.MultiplyVector(m_invInertiaWorld, Fix64Vector3.Cross(r, n));
        Fix64 response = Fix64Vector3.Dot(n * m_invMass + Fix64Vector3.Cross(turn, r), n);

        // A body without inverse mass cannot be moved.
        Fix64 threshold = Fix64.FromRaw(42949);
        return Fix64.Abs(response) < threshold
            ? Fix64Vector3.Zero
            : n * (-Fix64Vector3.Dot(n, velocity) / response);
    }

    /// <summary>Returns the matrix that maps an impulse at a point to the velocity that the point gains from the body's rotation.</summary>
    private Fix64Matrix4x4 ResponseAt(Fix64Vector3 r)
    {
        Fix64Matrix4x4 lever = Fix64Matrix4x4.CrossProductMatrix(r);
        return Fix64Matrix4x4.MatrixMultiply3x3(
            Fix64Matrix4x4.MatrixMultiply3x3(Fix64Matrix4x4.Transpose(lever), m_invInertiaWorld), lever);
    }
}
