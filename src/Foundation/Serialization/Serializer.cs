using System.Collections.Frozen;
using System.Reflection;
using System.Runtime.ExceptionServices;
using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Bson;
using Newtonsoft.Json.Serialization;

namespace QVX.Serialization;

/// <summary>
/// Reads and writes everything that the game stores or exchanges: JSON and BSON with type names and object
/// references, so that shared and circular references are preserved. Thread-safe. Documents are untrusted: any
/// error in one is reported as a <see cref="SerializationException"/>.
/// </summary>
public static class Serializer
{
    // The library writes records of any depth. While it reads them, an exception needs about 17 KB of stack for
    // each level that it passes: more than about 80 levels would overflow the stack of a pool thread and end the
    // process. Deeper records are therefore read on a thread with a larger stack.
    private const int UsualDepth = 64;
    private const int MaxDepth = 512;
    private const int DeepStackBytes = 32 << 20;

    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>Deserializers for the records that can be sent in an envelope, by full type name.</summary>
    private static readonly FrozenDictionary<string, Func<byte[]?, object?>> DeserializersMap = RecordTypes.ByModule
        .SelectMany(module => module)
        .Where(type => type.IsAssignableTo(typeof(IBinarySerializable)))
        .ToFrozenDictionary(type => type.FullName!, type => (Func<byte[]?, object?>)(bytes => DeserializeFromBson(bytes, type)));

    private static readonly JsonSerializerSettings Settings = new()
    {
        PreserveReferencesHandling = PreserveReferencesHandling.Objects,
        TypeNameHandling = TypeNameHandling.Objects,
        SerializationBinder = new KnownAsSerializationBinder(RecordModule.Data, RecordModule.Rules),
        ContractResolver = new RecordContractResolver(),
        EqualityComparer = ReferenceEqualityComparer.Instance, // a record that contains an equal one is not a loop
        // The binder's names contain no version to remove, and searching for one takes longer than writing the name.
        TypeNameAssemblyFormatHandling = TypeNameAssemblyFormatHandling.Full,
        CheckAdditionalContent = true,
        DateParseHandling = DateParseHandling.None, // in JSON that is only passed on, strings that look like dates stay as they are
    };

    public static string SerializeToJson(object? instance)
    {
        var text = new StringWriter();
        Write(new JsonTextWriter(text), instance);
        return text.ToString();
    }

    /// <summary>Writes UTF-8 without a byte-order mark. The stream stays open.</summary>
    public static void SerializeToJson(object? instance, Stream? output)
    {
        if (output is null) return;
        using var text = new StreamWriter(output, Utf8, leaveOpen: true);
        Write(new JsonTextWriter(text), instance);
    }

    public static byte[] SerializeToBson(object? instance)
    {
        using var output = new MemoryStream();
        SerializeToBson(instance, output);
        return output.ToArray();
    }

    /// <summary>Writes a record, a map or a list; BSON has no simple values at its root. The stream stays open.</summary>
    public static void SerializeToBson(object? instance, Stream? output)
    {
        if (output is null) return;
        Write(new BsonDataWriter(output) { CloseOutput = false }, instance);
    }

    public static T? DeserializeFromJson<T>(string? text) =>
        text is not null && Read(() => new JsonTextReader(new StringReader(text)), typeof(T)) is { } value ? (T)value : default;

    /// <summary>Reads the stream to its end and leaves it open.</summary>
    public static T? DeserializeFromJson<T>(Stream? input)
    {
        if (input is null) return default;
        using var text = new StreamReader(input, leaveOpen: true);
        return DeserializeFromJson<T>(text.ReadToEnd());
    }

    public static T? DeserializeFromBson<T>(byte[]? bytes) =>
        DeserializeFromBson(bytes, typeof(T)) is { } value ? (T)value : default;

    public static T? DeserializeFromBson<T>(Stream? input) =>
        input is not null && ReadBson(input, typeof(T)) is { } value ? (T)value : default;

    /// <summary>Serializes a record into an envelope that names its type.</summary>
    public static byte[] ToBinary(IBinarySerializable serializable) => SerializeToBson(new BinaryObjectEnvelop
    {
        Type = serializable.GetType().FullName,
        Payload = SerializeToBson(serializable),
    });

    public static IBinarySerializable? FromBinary(byte[]? binary)
    {
        var envelope = DeserializeFromBson<BinaryObjectEnvelop>(binary);
        return DeserializersMap.TryGetValue(envelope.Type ?? "", out var deserialize)
            ? (IBinarySerializable?)deserialize(envelope.Payload)
            : throw new SerializationException($"The type '{envelope.Type}' is not allowed in an envelope");
    }

    public static T? FromBinary<T>(byte[]? binary) where T : IBinarySerializable => FromBinary(binary) switch
    {
        null => default,
        T record => record,
        var other => throw new SerializationException($"The envelope contains a {other.GetType()}, not a {typeof(T)}"),
    };

    private static object? DeserializeFromBson(byte[]? bytes, Type type) =>
        bytes is null ? null : ReadBson(new MemoryStream(bytes, writable: false), type);

    private static object? ReadBson(Stream input, Type type)
    {
        if (!input.CanSeek)
        {
            // Lengths in the document are checked against the bytes that are left, so the total must be known.
            var copy = new MemoryStream();
            input.CopyTo(copy);
            copy.Position = 0;
            input = copy;
        }

        var start = input.Position;
        var isList = Settings.ContractResolver!.ResolveContract(type) is JsonArrayContract;
        return Read(() =>
        {
            input.Position = start;
            return new BsonDataReader(new BsonInput(input)) { ReadRootValueAsArray = isList };
        }, type);
    }

    private static void Write(JsonWriter writer, object? instance)
    {
        JsonSerializer.Create(Settings).Serialize(writer, instance);
        writer.Flush();
    }

    /// <param name="open">Opens the document. Called a second time if it turns out to be deeply nested.</param>
    private static object? Read(Func<JsonReader> open, Type type)
    {
        var reader = open();
        try
        {
            try
            {
                return Read(reader, type, UsualDepth);
            }
            catch (JsonReaderException) when (reader.Depth >= UsualDepth)
            {
                return OnDeepStack(() => Read(open(), type, MaxDepth));
            }
        }
        catch (Exception e) when (e is not (SerializationException or OutOfMemoryException) && (e is not IOException || e is EndOfStreamException))
        {
            throw new SerializationException($"The document cannot be read: {e.Message}", e);
        }
    }

    private static object? Read(JsonReader reader, Type type, int maxDepth)
    {
        var serializer = JsonSerializer.Create(Settings);
        serializer.MaxDepth = maxDepth;
        try
        {
            return serializer.Deserialize(reader, type);
        }
        catch (Exception e) when (e is JsonSerializationException { InnerException: SerializationException } or TargetInvocationException)
        {
            // Callers must be able to tell an unknown type, or an error that the record itself reports, from an unreadable document.
            ExceptionDispatchInfo.Throw(e.InnerException!);
            throw;
        }
    }

    private static object? OnDeepStack(Func<object?> read)
    {
        object? result = null;
        ExceptionDispatchInfo? error = null;
        var thread = new Thread(() =>
        {
            try
            {
                result = read();
            }
            catch (Exception e)
            {
                error = ExceptionDispatchInfo.Capture(e);
            }
        }, DeepStackBytes);
        thread.Start();
        thread.Join();
        error?.Throw();
        return result;
    }
}
