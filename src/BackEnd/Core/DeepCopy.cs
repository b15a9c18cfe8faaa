using QVX.Serialization;

namespace QVX.BackEnd;

internal static class DeepCopy
{
    /// <summary>Returns a copy that shares nothing with the original.</summary>
    public static T Of<T>(T record) where T : class => Serializer.DeserializeFromBson<T>(Serializer.SerializeToBson(record))!;
}
