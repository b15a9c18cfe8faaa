using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantra;

/// <summary>Computes a hash of everything that affects a picture. Differences that are too small to be seen are ignored.</summary>
internal struct PictureHash
{
    /// <summary>Precision to which numbers are compared. A car that rests on its springs trembles by far less than a step.</summary>
    private const float StepsPerUnit = 16384;

    private HashCode _hash;

    public void Add<T>(T value) => _hash.Add(value);

    public void AddNumbers(ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers) _hash.Add(MathF.Round(number * StepsPerUnit));
    }

    public void AddNumbers(in Matrix4x4 matrix) => AddNumbers(MemoryMarshal.CreateReadOnlySpan(in matrix.M11, 16));

    public readonly int ToNumber() => _hash.ToHashCode();
}

/// <summary>
/// The cached hash of vertices or instances, computed again only after they were written. Some are written in every frame, but mostly
/// without a difference.
/// </summary>
internal struct CachedHash
{
    private const int MostNumbers = 8192; // longer content counts as changed whenever it was written

    private int _version, _known, _number;

    public void MarkWritten() => _version++;

    public void AddTo<T>(ref PictureHash hash, ReadOnlySpan<T> content) where T : unmanaged
    {
        if (_known != _version)
        {
            var own = new PictureHash();
            var numbers = MemoryMarshal.Cast<T, float>(content);
            if (numbers.Length <= MostNumbers) own.AddNumbers(numbers);
            else own.Add(_version);
            (_known, _number) = (_version, own.ToNumber());
        }
        hash.Add(_number);
    }
}
