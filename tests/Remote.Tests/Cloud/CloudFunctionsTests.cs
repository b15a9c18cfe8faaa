using System.Globalization;
using System.Net;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Cloud;

namespace QVX.Tests.Cloud;

public sealed class CloudFunctionsTests
{
    private static readonly string Context = new CallContext { PlayerId = "p" }.ToJson();

    /// <summary>The simplest example from the cloud's documentation of its signatures.</summary>
    [Fact]
    public void TheSignatureMatchesThePublishedExample()
    {
        var signer = new V4HeaderSigner { EndpointUri = new Uri("https://example.amazonaws.com/"), HttpMethod = "GET", Service = "service", Region = "us-east-1" };

        var signed = signer.ComputeSignature(new Dictionary<string, string>(), "", V4Signer.EmptyBodySha256, "AKIDEXAMPLE",
            "wJalrXUtnFEMI/K7MDENG+bPxRfiCYEXAMPLEKEY", new DateTimeOffset(2015, 8, 30, 12, 36, 0, TimeSpan.Zero));

        Assert.Equal("AWS4-HMAC-SHA256 Credential=AKIDEXAMPLE/20150830/us-east-1/service/aws4_request, "
            + "SignedHeaders=host;x-amz-date, Signature=5fa00fa31553b73ebf1942676e86291e8372ff2a2260956d9b8aae1d763fbf31", signed);
    }

    [Theory]
    [InlineData(BackEndFunction.Server, "eu-central-1", "function%3Agame%3Alive")]
    [InlineData(BackEndFunction.Auth, "eu-west-1", "function%3Asign-in")]
    [InlineData(BackEndFunction.Services, "eu-west-1", "function%3Achat")]
    [InlineData(BackEndFunction.Aggregate, "eu-central-1", "function%3Aqvx-dev-server-function-1-2-3")]
    public async Task AFunctionIsCalledInTheRegionWhereItIsDeployed(string function, string region, string name)
    {
        using var cloud = new FakeCloud(_ => new("answer"));

        var answer = await new CloudFunctions(FakeCloud.EntryPoint, cloud.Address).Invoke(function, Context, "call"u8.ToArray());

        Assert.Equal(("answer", null), (Encoding.UTF8.GetString(answer.Payload), answer.FunctionError));
        var request = Assert.Single(cloud.Requests);
        Assert.Equal(($"/2015-03-31/functions/{name}/invocations", "call"), (request.Path, request.Text));
        Assert.Equal("""{"custom":{"PlayerId":"p"}}""", Encoding.UTF8.GetString(Convert.FromBase64String(request.Headers["X-Amz-Client-Context"])));
        Assert.Contains($"/{region}/lambda/", request.Headers["Authorization"]);
    }

    [Fact]
    public async Task ALocalServerProvidesTheFunctionsUnderTheSameNames()
    {
        var server = new TestFunctions(call => Task.FromResult(TestFunctions.Text(call.Function)));
        var functions = new CloudFunctions(FakeCloud.EntryPoint, beside: server);

        var answer = await functions.Invoke(BackEndFunction.Aggregate, Context, "call"u8.ToArray());

        Assert.Equal("function:qvx-dev-server-function-1-2-3", Encoding.UTF8.GetString(answer.Payload));
    }

    [Fact]
    public async Task AFailureIsNotTakenForAResponse()
    {
        using var cloud = new FakeCloud(request => request.Text == "function"
            ? new("""{"errorType":"A"}""") { Headers = { ["X-Amz-Function-Error"] = "Unhandled" } }
            : new("{}", 429) { Headers = { ["x-amzn-ErrorType"] = "TooManyRequests" } });
        var functions = new CloudFunctions(FakeCloud.EntryPoint, cloud.Address);

        Assert.Equal("Unhandled", (await functions.Invoke(BackEndFunction.Server, Context, "function"u8.ToArray())).FunctionError);
        var refused = await Assert.ThrowsAsync<HttpRequestException>(() => functions.Invoke(BackEndFunction.Server, Context, "service"u8.ToArray()));
        Assert.Equal(HttpStatusCode.TooManyRequests, refused.StatusCode);
        Assert.Contains("TooManyRequests", refused.Message);
    }

    [Fact]
    public async Task AWrongClockDoesNotPreventAccess()
    {
        var time = new ClockBehind();
        using var cloud = new FakeCloud(request => request.Headers["X-Amz-Date"].StartsWith(DateTime.UtcNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) ? new("answer") : new("", 403));
        var functions = new CloudFunctions(FakeCloud.EntryPoint, cloud.Address, time);

        for (var i = 0; i < 2; i++) Assert.Equal("answer"u8.ToArray(), (await functions.Invoke(BackEndFunction.Server, Context, default)).Payload);

        Assert.Equal(3, cloud.Requests.Count);
    }

    [Fact]
    public async Task EverythingElseWorksWithoutSignIn()
    {
        using var cloud = new FakeCloud(_ => new("null"));
        var entryPoint = new EntryPoint("dev", "secret", "key", "", FakeCloud.EntryPoint.ServerArn, null, null, null);
        var functions = new CloudFunctions(entryPoint, cloud.Address);

        await Assert.ThrowsAsync<RemoteException>(() => functions.Invoke(BackEndFunction.Auth, Context, default));
        await functions.Invoke(BackEndFunction.Server, Context, default);
    }

    private sealed class ClockBehind : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddDays(-3);
    }
}
