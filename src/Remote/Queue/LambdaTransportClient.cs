namespace QVX.Cloud.Shared.Remote;

/// <summary>Calls in the name of a player, or of none: then his id is empty.</summary>
public sealed class LambdaTransportClient : LambdaTransportBase
{
    private LambdaTransportClient(RemoteConnection connection, string functionName, string playerId) : base(connection, functionName) =>
        ClientContext = new CallContext { PlayerId = playerId };

    protected override CallContext ClientContext { get; }

    public static ITransport CreateForServer(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Server, playerId);

    public static ITransport CreateForAuth(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Auth, playerId);

    public static ITransport CreateForYkServices(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Services, playerId);
}

/// <summary>Calls in the name of this run of the game. Whom they concern stands in the record.</summary>
public sealed class AggregateTransport(RemoteConnection connection) : LambdaTransportBase(connection, BackEndFunction.Aggregate)
{
    protected override CallContext ClientContext { get; } = new() { SessionId = connection.SessionId };
}
