namespace QVX.Cloud.Shared.Remote.Serializer;

/// <summary>One form in which the arguments and results of remote calls travel. Streams stay open.</summary>
public interface IMethodSerializer
{
    void Serialize<TInput>(TInput input, Stream outputStream);

    TOutput? Deserialize<TOutput>(Stream inputStream);
}
