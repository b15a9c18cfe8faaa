using QVX.Cloud.Shared.Remote.Cloud;
using Vyro.Server.Packets;

namespace QVX.Tests;

public sealed class RemoteTests
{
    [Theory]
    [InlineData(5, 1020, 9)]
    [InlineData(1020, 5, -9)]
    [InlineData(7, 7, 0)]
    [InlineData(512, 0, -512)]
    public void Sequence_numbers_wrap_around(int a, int b, int distance) =>
        Assert.Equal(distance, NetworkGeneral.SeqDiff(a, b));

    [Theory]
    [InlineData("arn:aws:apigateway:eu-west-1::/apis/a1b2/stages/live", "wss://a1b2.execute-api.eu-west-1.amazonaws.com/live")]
    [InlineData("arn:aws:apigateway:eu-west-1::/apis/a1b2/stages/live/more", null)]
    [InlineData("arn:aws:apigateway:eu-west-1::/restapis/a1b2/stages/live", null)]
    [InlineData("a1b2", null)]
    public void AStageIsFoundByItsName(string name, string? address)
    {
        if (address is null) Assert.Throws<ArgumentException>(() => ApiGatewayStageData.FromStageArn(name));
        else Assert.Equal(address, ApiGatewayStageData.FromStageArn(name).ConnectionUrl);
    }

    /// <summary>The example from the cloud's documentation.</summary>
    [Fact]
    public void AnAddressIsSignedWithItsParameters()
    {
        var signer = new V4QueryParamSigner { EndpointUri = new Uri("https://iam.amazonaws.com/"), HttpMethod = "GET", Service = "iam", Region = "us-east-1" };
        var headers = new Dictionary<string, string> { ["Content-Type"] = "application/x-www-form-urlencoded; charset=utf-8" };
        var query = signer.ComputeSignature(headers, "Action=ListUsers&Version=2010-05-08&X-Amz-Expires=60", V4Signer.EmptyBodySha256,
            "AKIDEXAMPLE", "wJalrXUtnFEMI/K7MDENG+bPxRfiCYEXAMPLEKEY", new(2015, 8, 30, 12, 36, 0, TimeSpan.Zero));
        Assert.EndsWith("X-Amz-SignedHeaders=content-type%3Bhost&X-Amz-Signature=37ac2f4fde00b0ac9bd9eadeb459b1bbee224158d66e7ae5fcadb70b2d181d02", query);
        Assert.DoesNotContain("Action", query);
        Assert.Throws<ArgumentException>(() => signer.ComputeSignature(headers, "a=1&a=2", "", "", "", default));
    }
}
