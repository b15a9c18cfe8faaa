using Amazon.Runtime;
using Amazon.SQS;
using Amazon.SQS.Model;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>A message queue in the cloud.</summary>
internal sealed class CloudQueue(AmazonSQSClient client, string address) : IMessageQueue
{
    private static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(10);

    public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
    {
        var request = new ReceiveMessageRequest { QueueUrl = address, MaxNumberOfMessages = 10, WaitTimeSeconds = 1 };
        var answer = await client.ReceiveMessageAsync(request, cancellation);
        return [.. (answer.Messages ?? []).Select(message => new QueuedMessage(message.ReceiptHandle, message.Body, message.MessageId))]; // null when none has come
    }

    public Task Delete(QueuedMessage message) => client.DeleteMessageAsync(address, message.Receipt);

    /// <summary>
    /// Connects to the queue service. Its client would repeat failed requests by itself and notice a dead connection after minutes; the
    /// caller asks again every second.
    /// </summary>
    /// <param name="endpoint">Where the cloud's queue service is; null for the one of the region.</param>
    public static AmazonSQSClient Connect(EntryPoint entryPoint, Uri? endpoint) => new(
        new BasicAWSCredentials(entryPoint.UserKey, entryPoint.UserSecret),
        new AmazonSQSConfig { ServiceURL = (endpoint ?? GetEndpoint(entryPoint)).ToString(), AuthenticationRegion = entryPoint.Region, Timeout = TimeLimit, MaxErrorRetry = 0 });

    public static Uri GetEndpoint(EntryPoint entryPoint) => new($"https://sqs.{entryPoint.Region}.amazonaws.com");
}

public static class SqsQueueNameBuilder
{
    /// <summary>Returns the name of the queue that sends events to one player of one version of the game.</summary>
    public static string BuildQueueName(string aggregateAddress, string appVersion) => $"{aggregateAddress}-{appVersion}".Replace('.', '-');
}
