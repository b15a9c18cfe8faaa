using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantra;

/// <summary>Turns what a picture is drawn from into one number. Less than the eye can tell apart is no difference.</summary>
internal struct Look
{
    /// <summary>Steps in a metre, and in the length of a direction. A car that rests on its springs trembles by far less.</summary>
    private const float Finest = 16384;

    private HashCode _hash;

    public void Add<T>(T value) => _hash.Add(value);

    public void AddNumbers(ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers) _hash.Add(MathF.Round(number * Finest));
    }

    public void AddNumbers(in Matrix4x4 matrix) => AddNumbers(MemoryMarshal.CreateReadOnlySpan(in matrix.M11, 16));

    public readonly int ToNumber() => _hash.ToHashCode();
}

/// <summary>The look of vertices or copies. Some are written in every frame, and mostly as they were; they are compared only then.</summary>
internal struct WrittenLook
{
    private const int MostNumbers = 8192; // longer content has changed whenever it was written

    private int _version, _known, _number;

    public void NoteWriting() => _version++;

    public void AddTo<T>(ref Look look, ReadOnlySpan<T> content) where T : unmanaged
    {
        if (_known != _version)
        {
            var own = new Look();
            var numbers = MemoryMarshal.Cast<T, float>(content);
            if (numbers.Length <= MostNumbers) own.AddNumbers(numbers);
            else own.Add(_version);
            (_known, _number) = (_version, own.ToNumber());
        }
        look.Add(_number);
    }
}
