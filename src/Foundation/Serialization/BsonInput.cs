using Newtonsoft.Json;

namespace QVX.Serialization;

/// <summary>
/// Checks every length in a BSON document against the bytes that are left. Otherwise the
/// BSON reader would allocate whatever a document claims to need.
/// </summary>
internal sealed class BsonInput(Stream stream) : BinaryReader(stream)
{
    private const sbyte Int32Element = 0x10;

    private sbyte _elementType;

    /// <summary>Also remembers the element's type: element types are the only signed bytes of the format.</summary>
    public override sbyte ReadSByte() => _elementType = base.ReadSByte();

    /// <summary>Checks the number as a length, which it is unless it belongs to an element of type Int32.</summary>
    public override int ReadInt32()
    {
        var value = base.ReadInt32();
        if (_elementType != Int32Element && (value < 0 || value > BaseStream.Length - BaseStream.Position + sizeof(int)))
            throw new JsonReaderException($"The BSON document has an invalid length of {value} bytes at position {BaseStream.Position - sizeof(int)}.");
        return value;
    }
}
