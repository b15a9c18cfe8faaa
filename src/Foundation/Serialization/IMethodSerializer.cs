namespace QVX.Cloud.Shared.Remote.Serializer;

/// <summary>Serializes the arguments and results of remote calls. Streams stay open.</summary>
public interface IMethodSerializer
{
    void Serialize<TInput>(TInput input, Stream outputStream);

    TOutput? Deserialize<TOutput>(Stream inputStream);
}
