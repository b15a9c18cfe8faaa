using System.Numerics;
using System.Reflection;
using System.Runtime.InteropServices;
using QVX.Files;

namespace BakeTool.Utils;

public static class LangHelper
{
    /// <summary>Returns the nearest power of two; of two that are equally near, the larger one.</summary>
    public static int RoundToNextPowerOfTwo(int a)
    {
        var next = CeilToNextPowerOfTwo(a);
        if (next == 1) return 1;
        return a - next / 2 < next - a ? next / 2 : next;
    }

    /// <summary>Returns the smallest power of two that is not less than the number.</summary>
    public static int CeilToNextPowerOfTwo(int number) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(number, 1));

    /// <summary>Writes the count followed by the values, each as four little-endian bytes.</summary>
    public static void SaveFloatArray(IReadOnlyCollection<float> floatData, string dataPath)
    {
        int[] content = [floatData.Count, .. floatData.Select(BitConverter.SingleToInt32Bits)];
        if (!BitConverter.IsLittleEndian) content = Array.ConvertAll(content, System.Buffers.Binary.BinaryPrimitives.ReverseEndianness);
        AtomicFile.Write(dataPath, MemoryMarshal.AsBytes<int>(content));
    }

    /// <summary>Calls a method by name, for tools that access private members. Its exceptions are not wrapped.</summary>
    /// <exception cref="MissingMethodException">The target has no such method.</exception>
    public static object? InvokeMethod(string method, object target, BindingFlags bindingFlags, params object?[] args) =>
        (target.GetType().GetMethod(method, bindingFlags) ?? throw new MissingMethodException(target.GetType().Name, method))
            .Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);

    public static int Size(PropType type) => type switch
    {
        PropType.Color or PropType.Vector => 4,
        PropType.Float or PropType.Range or PropType.Texture => 1,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    public static bool IsVector(PropType type) => type is PropType.Color or PropType.Vector;
    public static string Label(PropType type) => IsVector(type) ? "Vector" : "Scalar";
}
