namespace FixMath;

public partial struct Fix64Matrix4x4
{
    /// <summary>Applies <paramref name="rhs"/> first and <paramref name="lhs"/> after it.</summary>
    public static Fix64Matrix4x4 MatrixMultiply4x4(in Fix64Matrix4x4 lhs, in Fix64Matrix4x4 rhs)
    {
        Row row1 = lhs.TransformRow(new(rhs.M11, rhs.M12, rhs.M13, rhs.M14));
        Row row2 = lhs.TransformRow(new(rhs.M21, rhs.M22, rhs.M23, rhs.M24));
        Row row3 = lhs.TransformRow(new(rhs.M31, rhs.M32, rhs.M33, rhs.M34));
        Row row4 = lhs.TransformRow(new(rhs.M41, rhs.M42, rhs.M43, rhs.M44));
        return new(
            row1.X, row1.Y, row1.Z, row1.W,
            row2.X, row2.Y, row2.Z, row2.W,
            row3.X, row3.Y, row3.Z, row3.W,
            row4.X, row4.Y, row4.Z, row4.W);
    }

    /// <summary>Multiplies the upper 3×3 parts only; the result has no translation.</summary>
    public static Fix64Matrix4x4 MatrixMultiply3x3(in Fix64Matrix4x4 lhs, in Fix64Matrix4x4 rhs) =>
        MatrixTransform(
            Fix64Vector3.Zero,
            MultiplyVector(lhs, GetRight(rhs)),
            MultiplyVector(lhs, GetUp(rhs)),
            MultiplyVector(lhs, GetForward(rhs)));

    /// <summary>The sum of the upper 3×3 parts; the rest is that of <see cref="Identity"/>.</summary>
    public static Fix64Matrix4x4 MatrixAdd3x3(in Fix64Matrix4x4 lhs, in Fix64Matrix4x4 rhs) =>
        MatrixTransform(
            Fix64Vector3.Zero,
            GetRight(lhs) + GetRight(rhs),
            GetUp(lhs) + GetUp(rhs),
            GetForward(lhs) + GetForward(rhs));

    /// <summary>Returns the inverse of a frame, which must be orthonormal.</summary>
    public readonly Fix64Matrix4x4 MatrixGetInverse()
    {
        Fix64Vector3 origin = Translation;
        Fix64Matrix4x4 inverse = Transpose(this);
        (inverse.M14, inverse.M24, inverse.M34, inverse.M44) = (Fix64.Zero, Fix64.Zero, Fix64.Zero, Fix64.One);
        inverse.Translation = -new Fix64Vector3(
            Fix64Vector3.Dot(GetRight(this), origin),
            Fix64Vector3.Dot(GetUp(this), origin),
            Fix64Vector3.Dot(GetForward(this), origin));
        return inverse;
    }

    /// <summary>
    /// Computes the general inverse by cofactors; a singular matrix throws a <see cref="DivideByZeroException"/>. Two
    /// cofactors negate only their first product. A rotation about one axis, which is all that the strip needs, is
    /// still inverted exactly; a rotation about several axes is slightly wrong. Every copy of the game has to compute
    /// the same, so this must not be corrected.
    /// </summary>
    public static bool Invert(in Fix64Matrix4x4 m, out Fix64Matrix4x4 result)
    {
        Row row1 = new(m.M11, m.M12, m.M13, m.M14);
        Row row2 = new(m.M21, m.M22, m.M23, m.M24);
        Row row3 = new(m.M31, m.M32, m.M33, m.M34);
        Row row4 = new(m.M41, m.M42, m.M43, m.M44);

        Row straight = Row.Minors(row2, row3, row4);
        Row turned = Row.Minors(row2 with { X = -row2.X }, row3, row4);
        Row column1 = new(straight.X, turned.Y, straight.Z, turned.W);
        Row column2 = Row.Minors(row1, row3, row4);
        Row column3 = Row.Minors(row1, row2, row4);
        Row column4 = Row.Minors(row1, row2, row3);

        Fix64 s = Fix64.One / (row1.X * column1.X + row1.Y * column1.Y + row1.Z * column1.Z + row1.W * column1.W);
        result = new(
            column1.X * s, -column2.X * s, column3.X * s, -column4.X * s,
            column1.Y * s, column2.Y * s, -column3.Y * s, column4.Y * s,
            column1.Z * s, -column2.Z * s, column3.Z * s, -column4.Z * s,
            column1.W * s, column2.W * s, -column3.W * s, column4.W * s);
        return true;
    }

    private readonly Row TransformRow(Row r) => new(
        M11 * r.X + M21 * r.Y + M31 * r.Z + M41 * r.W,
        M12 * r.X + M22 * r.Y + M32 * r.Z + M42 * r.W,
        M13 * r.X + M23 * r.Y + M33 * r.Z + M43 * r.W,
        M14 * r.X + M24 * r.Y + M34 * r.Z + M44 * r.W);

    private readonly record struct Row(Fix64 X, Fix64 Y, Fix64 Z, Fix64 W)
    {
        /// <summary>Returns the 3×3 minors of three rows, each without one of the columns.</summary>
        public static Row Minors(Row a, Row b, Row c)
        {
            Fix64 zw = b.Z * c.W - b.W * c.Z, yw = b.Y * c.W - b.W * c.Y, yz = b.Y * c.Z - b.Z * c.Y;
            Fix64 xw = b.X * c.W - b.W * c.X, xz = b.X * c.Z - b.Z * c.X, xy = b.X * c.Y - b.Y * c.X;
            return new(
                a.Y * zw - a.Z * yw + a.W * yz,
                a.X * zw - a.Z * xw + a.W * xz,
                a.X * yw - a.Y * xw + a.W * xy,
                a.X * yz - a.Y * xz + a.Z * xy);
        }
    }
}
