using System.Security.Cryptography;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote.Cloud;

namespace QVX.Tests.Cloud;

public sealed class CloudQueueTests
{
    [Fact]
    public async Task MessagesAreDeliveredUntilTheyAreDeleted()
    {
        var waiting = "hello";
        using var cloud = new FakeCloud(request =>
        {
            if (request.Headers["X-Amz-Target"] == "AmazonSQS.DeleteMessage") waiting = request.Text.Contains("\"ReceiptHandle\":\"r1\"") ? null : waiting;
            return new(waiting is null ? "{}" : $$"""
                {"Messages":[{"MessageId":"m1","ReceiptHandle":"r1","Body":"{{waiting}}","MD5OfBody":"{{Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(waiting)))}}"}]}
                """);
        });
        using var link = new CloudLink(FakeCloud.EntryPoint, cloud.Address);
        var queue = link.OpenQueue("player.1");

        var message = Assert.Single(await queue.Receive());
        await queue.Delete(message);

        Assert.Equal(new QueuedMessage("r1", "hello", "m1"), message);
        Assert.Empty(await queue.Receive());
        Assert.Contains("\"QueueUrl\":\"https://sqs.eu-central-1.amazonaws.com/42/player-1-1-2-3\"", cloud.Requests[0].Text);
    }

    /// <summary>A client that repeated it by itself would not notice for minutes that events are missing.</summary>
    [Fact]
    public async Task AFailedRequestIsReportedAtOnce()
    {
        using var cloud = new FakeCloud(static _ => new("{}", 503));
        using var link = new CloudLink(FakeCloud.EntryPoint, cloud.Address);
        await Assert.ThrowsAnyAsync<Exception>(() => link.OpenQueue("p").Receive());
        Assert.Single(cloud.Requests);
    }

    [Theory]
    [InlineData("https://queues.example/chat.7")]
    [InlineData("http://localhost:4566/42/chat.7")] // a stand-in for the cloud
    public async Task TheAddressOfAQueueNamedByTheBackEndIsNotChanged(string address)
    {
        using var cloud = new FakeCloud(_ => new("{}"));
        using var link = new CloudLink(FakeCloud.EntryPoint, cloud.Address);

        await link.OpenQueue(address).Receive();

        Assert.Contains($"\"QueueUrl\":\"{address}\"", Assert.Single(cloud.Requests).Text);
    }
}
