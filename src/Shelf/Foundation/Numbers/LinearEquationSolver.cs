using System.Numerics;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>Solves four linear equations with four unknowns. Without a unique solution the result is NaN.</summary>
public sealed class LinearEquationSolver
{
    public Matrix4x4 A = Matrix4x4.Identity;
    public Vector4 B;

    public void Reset() => (A, B) = (Matrix4x4.Identity, Vector4.Zero);

    /// <summary>Sets a0·x + a1·y + a2·z + a3·w = b.</summary>
    public void SetEquation(int index, float a0, float a1, float a2, float a3, float b)
    {
        A[index, 0] = a0;
        A[index, 1] = a1;
        A[index, 2] = a2;
        A[index, 3] = a3;
        B[index] = b;
    }

    public Vector4 Solve()
    {
        Matrix4x4.Invert(A, out Matrix4x4 inverse);
        // Transform takes its vector as a row.
        return Vector4.Transform(B, Matrix4x4.Transpose(inverse));
    }
}
