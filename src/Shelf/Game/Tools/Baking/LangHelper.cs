using System.Numerics;
using System.Reflection;
using System.Runtime.InteropServices;
using QVX.Files;

namespace BakeTool.Utils;

public static class LangHelper
{
    /// <summary>The nearest; of two that are as near the larger one.</summary>
    public static int RoundToNextPowerOfTwo(int a)
    {
        var next = CeilToNextPowerOfTwo(a);
        if (next == 1) return 1;
        return a - next / 2 < next - a ? next / 2 : next;
    }

    /// <summary>The smallest that is not below the number.</summary>
    public static int CeilToNextPowerOfTwo(int number) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(number, 1));

    /// <summary>Their number, then the values: four bytes each, the lowest first.</summary>
    public static void SaveFloatArray(IReadOnlyCollection<float> floatData, string dataPath)
    {
        int[] content = [floatData.Count, .. floatData.Select(BitConverter.SingleToInt32Bits)];
        if (!BitConverter.IsLittleEndian) content = Array.ConvertAll(content, System.Buffers.Binary.BinaryPrimitives.ReverseEndianness);
        SafeFile.Write(dataPath, MemoryMarshal.AsBytes<int>(content));
    }

    /// <summary>Calls a method by its name, for tools that look behind the scenes. An error comes as it was thrown.</summary>
    /// <exception cref="MissingMethodException">The target has none of that name.</exception>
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
