using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Cloud;

namespace QVX.Tests.Cloud;

public sealed class EntryPointTests
{
    private static readonly Version Version = new(1, 2);

    [Fact]
    public async Task EachEnvironmentIsRequestedOnce()
    {
        var asked = new List<Uri>();
        Task<EntryPoint> Fetch(string environment) => EntryPointFetcher.FetchEntryPoint("once.example", environment, Version, async uri =>
        {
            asked.Add(uri);
            return $$"""{"Version":"9.9.9","environment":"{{environment}}","SERVERARN":"arn:aws:lambda:eu:42:function:game","more":1}""";
        });

        var entryPoint = await Fetch("dev");

        Assert.Same(entryPoint, await Fetch("dev"));
        Assert.Equal("other", (await Fetch("other")).Environment);
        Assert.Equal((Version, "eu", "42", "dev"), (entryPoint.Version, entryPoint.Region, entryPoint.AccountId, entryPoint.Environment));
        Assert.Equal(["https://dev.once.example/1.2.0", "https://other.once.example/1.2.0"], asked.Select(uri => uri.GetLeftPart(UriPartial.Path)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>not found</html>")]
    [InlineData("""{"userSecret":"hidden"}""")]
    [InlineData("""{"userSecret":"hidden","serverArn":"game"}""")]
    public async Task AnInvalidEntryPointFailsWithoutRevealingSecrets(string document)
    {
        var failure = await Assert.ThrowsAsync<RemoteException>(
            () => EntryPointFetcher.FetchEntryPoint("broken.example", "dev", Version, _ => Task.FromResult(document)));

        Assert.StartsWith("Error reading EntryPoint url: https://dev.broken.example/1.2.0", failure.Message);
        Assert.DoesNotContain("hidden", failure.ToString());
    }

    [Theory]
    [InlineData("production", true, false)]
    [InlineData("Production", true, true)]
    [InlineData("rc", true, false)]
    [InlineData("demo", true, false)]
    [InlineData("local", false, false)]
    [InlineData("anna", false, true)]
    public void PlayersHaveADomainOfTheirOwn(string environment, bool isForPlayers, bool isPersonal)
    {
        Assert.Equal(isForPlayers, CommonAppConfig.Domain(environment) == CommonAppConfig.Domain("production"));
        Assert.Equal(isPersonal, AppEnvironment.IsPersonal(environment));
    }
}
