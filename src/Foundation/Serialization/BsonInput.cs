using Newtonsoft.Json;

namespace QVX.Serialization;

/// <summary>
/// Input of the BSON reader, which reserves memory for every length that a document claims. Here a length must fit
/// into what is left of the document.
/// </summary>
internal sealed class BsonInput(Stream stream) : BinaryReader(stream)
{
    private const sbyte Int32Element = 0x10;

    private sbyte _element;

    /// <summary>Element types are the only signed bytes of the format.</summary>
    public override sbyte ReadSByte() => _element = base.ReadSByte();

    /// <summary>Everywhere but in an element of just this type, a 32-bit number is a length.</summary>
    public override int ReadInt32()
    {
        var value = base.ReadInt32();
        if (_element != Int32Element && (value < 0 || value > BaseStream.Length - BaseStream.Position + sizeof(int)))
            throw new JsonReaderException($"The BSON document claims a length of {value} bytes at position {BaseStream.Position - sizeof(int)} and ends before.");
        return value;
    }
}
