using FixMath;

namespace Foundation.Tests;

public class Fix64MatrixTests
{
    private static readonly Fix64Matrix4x4 s_quarterTurn =
        Fix64Matrix4x4.MatrixFromRotation(Fix64.HalfPi, Fix64Vector3.UnitY);

    [Fact]
    public void Vectors_scale_by_the_reciprocal()
    {
        Assert.Equal(
            new(Fix64.FromRaw(2576980377), Fix64.Zero, Fix64.FromRaw(3435973836)),
            Fix64Vector3.Normalize(Vector(3, 0, 4)));
        // Dividing each element would give 2863311531.
        Assert.Equal(2863311530, (Vector(2, 0, 0) / new Fix64(3)).X.RawValue);
        Assert.Throws<DivideByZeroException>(() => Fix64Vector3.Normalize(Fix64Vector3.Zero));
    }

    [Fact]
    public void A_quarter_turn_is_exact()
    {
        Assert.Equal(Matrix(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1), s_quarterTurn);
        Assert.Equal(Vector(3, 2, -1), Fix64Matrix4x4.MultiplyPoint3x4(s_quarterTurn, Vector(1, 2, 3)));
    }

    [Fact]
    public void A_product_applies_the_right_side_first()
    {
        Fix64Matrix4x4 moved = Fix64Matrix4x4.MatrixTranslate(Fix64Matrix4x4.Identity, Vector(5, 0, 0));
        Fix64Vector3 point = Vector(1, 2, 3);
        Fix64Matrix4x4 both = Fix64Matrix4x4.MatrixMultiply4x4(moved, s_quarterTurn);
        Assert.Equal(Vector(8, 2, -1), Fix64Matrix4x4.MultiplyPoint3x4(both, point));
        Assert.Equal(Fix64Matrix4x4.Identity, Fix64Matrix4x4.MatrixMultiply4x4(moved.MatrixGetInverse(), moved));
    }

    [Fact]
    public void A_cross_product_is_a_matrix()
    {
        Fix64Vector3 u = Vector(1, 2, 3), v = Vector(-4, 5, 6);
        Assert.Equal(Fix64Vector3.Cross(u, v), Fix64Matrix4x4.MultiplyVector(Fix64Matrix4x4.CrossProductMatrix(v), u));
        Assert.Equal(Fix64.Zero, Fix64Matrix4x4.CrossProductMatrix(v).M44);
    }

    public static TheoryData<Fix64Matrix4x4, Fix64Matrix4x4> Inverses => new()
    {
        { s_quarterTurn, Fix64Matrix4x4.Transpose(s_quarterTurn) },
        // The first element of a translation keeps its sign, and a rotation about two axes is not reversed: deviations that every copy of the game shares.
        {
            Matrix(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 3, -2, 5, 1),
            Matrix(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 3, 2, -5, 1)
        },
        {
            Matrix(0, 1, 0, 0, 0, 0, 1, 0, 1, 0, 0, 0, 0, 0, 0, 1),
            Matrix(0, 0, -1, 0, 1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 0, -1)
        },
    };

    [Theory]
    [MemberData(nameof(Inverses))]
    public void Inverses_equal_those_that_every_copy_of_the_game_computes(Fix64Matrix4x4 matrix, Fix64Matrix4x4 inverse)
    {
        Fix64Matrix4x4.Invert(matrix, out Fix64Matrix4x4 result);
        Assert.Equal(inverse, result);
    }

    [Fact]
    public void A_distorted_frame_becomes_orthogonal_again()
    {
        Fix64Matrix4x4 frame = Fix64Matrix4x4.MatrixOrthonormalize(Matrix(2, 0, 0, 0, 1, 4, 0, 0, 9, 9, 9, 0, 7, 8, 9, 1));
        Assert.Equal(Matrix(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 7, 8, 9, 1), frame);
    }

    private static Fix64Vector3 Vector(int x, int y, int z) => new(new Fix64(x), new Fix64(y), new Fix64(z));

    private static Fix64Matrix4x4 Matrix(params int[] m)
    {
        Fix64[] e = [.. m.Select(value => new Fix64(value))];
        return new(e[0], e[1], e[2], e[3], e[4], e[5], e[6], e[7], e[8], e[9], e[10], e[11], e[12], e[13], e[14], e[15]);
    }
}
