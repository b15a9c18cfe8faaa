using Amazon.SQS;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Local;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Connects a client to a back end in the cloud.</summary>
/// <param name="endpoint">Replaces the addresses of all cloud services.</param>
/// <param name="beside">Connects to a developer's machine, which runs the functions instead of the cloud. All other services stay in the cloud.</param>
public sealed class CloudLink(EntryPoint entryPoint, Uri? endpoint = null, LocalLambdaClient? beside = null) : IBackEndLink, IDisposable
{
    private readonly Lazy<AmazonSQSClient> _queues = new(() => CloudQueue.Connect(entryPoint, endpoint));

    public EntryPoint EntryPoint => entryPoint;
    public Version AppVersion => entryPoint.Version;
    public IReadOnlyList<string> RaceServerRegions => entryPoint.AvailableRaceServerRegions;
    public bool RefundsUnstartedRaces => false;
    public bool ReportsLastEvent => false;
    public Uri SignInPage { get; } = new(OrvaneIdentityAuth.OAuthUrl);
    public IFunctionInvoker Functions { get; } = new CloudFunctions(entryPoint, endpoint, beside: beside);
    public TimeSpan TimeLimit => beside?.TimeLimit ?? IBackEndLink.DefaultTimeLimit;

    /// <param name="name">A player's id, or the address of a queue that the back end has named itself.</param>
    public IMessageQueue OpenQueue(string name) =>
        new CloudQueue(_queues.Value, name.Contains("://", StringComparison.Ordinal) ? name : GetAddress(name));

    public void Dispose()
    {
        if (_queues.IsValueCreated) _queues.Value.Dispose();
        beside?.Dispose();
    }

    private string GetAddress(string name) =>
        $"{CloudQueue.GetEndpoint(entryPoint)}{entryPoint.AccountId}/{SqsQueueNameBuilder.BuildQueueName(name, entryPoint.Version.ToString())}";
}
