using System.Collections.Concurrent;

namespace QVX.Cloud.Shared.Remote;

/// <summary>The back end's functions as one player calls them.</summary>
public sealed record MethodSet(IMethod ServerMethod, IMethod AuthMethod, IMethod YkServicesMethod);

/// <summary>Provides the back end's functions to each player. Ids are empty for calls that need no player.</summary>
public interface IMethodProvider
{
    IMethod GetServerMethod(string playerId);
    IMethod GetAuthMethod(string playerId);
    IMethod GetYkServicesMethod(string playerId);
}

public sealed class RemoteMethodProvider(RemoteConnection connection) : IMethodProvider
{
    private readonly ConcurrentDictionary<string, MethodSet> _methodSetCache = [];

    public IMethod GetServerMethod(string playerId) => GetMethodSet(playerId).ServerMethod;
    public IMethod GetAuthMethod(string playerId) => GetMethodSet(playerId).AuthMethod;
    public IMethod GetYkServicesMethod(string playerId) => GetMethodSet(playerId).YkServicesMethod;

    public MethodSet GetMethodSet(string playerId) => _methodSetCache.GetOrAdd(playerId, CreateRemote);

    private MethodSet CreateRemote(string playerId) => new(
        new RemoteMethod(connection, LambdaTransportClient.CreateForServer(connection, playerId)),
        new RemoteMethod(connection, LambdaTransportClient.CreateForAuth(connection, playerId)),
        new RemoteMethod(connection, LambdaTransportClient.CreateForYkServices(connection, playerId)));
}
