using Amazon.SQS;
using QVX.Cloud.Shared.Orvane;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>A client's way to a back end in the cloud.</summary>
/// <param name="endpoint">Stands in for all of the cloud's services.</param>
public sealed class CloudLink(EntryPoint entryPoint, Uri? endpoint = null) : IBackEndLink, IDisposable
{
    private readonly Lazy<AmazonSQSClient> _queues = new(() => CloudQueue.Connect(entryPoint, endpoint));

    public EntryPoint EntryPoint => entryPoint;
    public Version AppVersion => entryPoint.Version;
    public IReadOnlyList<string> RaceServerRegions => entryPoint.AvailableRaceServerRegions;
    public bool CallsOffRaces => false;
    public Uri SignInPage { get; } = new(OrvaneIdentityAuth.OAuthUrl);
    public IFunctionInvoker Functions { get; } = new CloudFunctions(entryPoint, endpoint);

    /// <param name="name">A player's id, or the address of a queue that the back end has named itself.</param>
    public IMessageQueue OpenQueue(string name) =>
        new CloudQueue(_queues.Value, name.Contains("://", StringComparison.Ordinal) ? name : GetAddress(name));

    public void Dispose()
    {
        if (_queues.IsValueCreated) _queues.Value.Dispose();
    }

    private string GetAddress(string name) =>
        $"{CloudQueue.GetEndpoint(entryPoint)}{entryPoint.AccountId}/{SqsQueueNameBuilder.BuildQueueName(name, entryPoint.Version.ToString())}";
}
