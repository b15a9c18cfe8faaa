using System.Net;
using System.Text.RegularExpressions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Files;
using QVX.Tools;

namespace QVX.Tests;

/// <summary>Signs in on the server's own page, in the way that a browser and the game do.</summary>
public sealed partial class SmallPublisherTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("publisher").FullName;
    private readonly HttpClient _browser = new();

    public void Dispose()
    {
        _browser.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task APlayerWhoSignsInOnThePageBuysNumberedCarsAndFindsThemOnEveryDevice()
    {
        using var log = new RecordedLog();
        var options = ServerOptions.Read(["--accounts", "--port", $"{FreePort.Find()}", "--data", _folder], out _)!;
        using var server = CityServer.Open(options);
        using var link = await LocalLink.Connect(options.Address);
        using var player = await ServerPlayer.SignIn(options.Address);
        using var elsewhere = await ServerPlayer.SignIn(options.Address);
        async Task<VerifyCodeAuthOrvaneAccountCallResult> SignIn(ServerPlayer who, string email)
        {
            var page = OrvaneIdentityAuth.GenerateLoginUrl((await who.Ask.CodeChallengeOrvaneAccount(who.Id)).CodeChallenge!, link.SignInPage!.ToString());
            Assert.Contains("<form", await _browser.GetStringAsync(page));
            var back = WayBack().Match(await Fill(page, "Jo <b>", email));
            Assert.Contains($"code_challenge={back.Groups[2].Value}&", page); // two games on this machine may wait for a sign-in
            var code = back.Groups[1].Value;
            await who.Ask.CodeChallengeOrvaneAccount(who.Id); // a retry that was delayed, or a second page that the player has not used
            var answer = await who.Ask.VerifyCodeAuthOrvaneAccount(who.Id, code);
            Assert.DoesNotContain(code, log.Text);
            return answer;
        }

        var first = await SignIn(player, "Jo@night.example");
        Assert.True(first.Success && first.Account.IsVerified);
        Assert.Equal("", first.InternalUserId);
        Assert.Equal(first.Account, await player.Ask.SyncOrvaneAccount(player.Id));
        var car = await player.BuyCar("offer_kettra_boxen");
        var token = Assert.Single((await player.Ask.GetPlayerInventory(player.Id)).Items!);
        Assert.Equal((car, "Car", 1), (token.InventoryItemId, token.ItemClass, token.SerialNumber));

        Assert.Equal(player.InternalId, (await SignIn(elsewhere, "jo@NIGHT.example")).InternalUserId);
        Assert.Equal(OrvaneAccount.Empty, await elsewhere.Ask.SyncOrvaneAccount(elsewhere.Id));
        // After signing out of the account, the player continues as the guest known to the device. The game waits for its account.
        Assert.Equal("", (await player.Ask.LogoutOrvaneAccount(player.Id)).InternalUserId);
        Assert.Equal(player.InternalId, (await SignIn(elsewhere, "jo@night.example")).InternalUserId);
    }

    /// <summary>Any web page can link to the sign-in page.</summary>
    [Fact]
    public async Task ThePageOnlyRedirectsToTheGameAndEscapesItsInput()
    {
        var server = new Uri($"http://127.0.0.1:{FreePort.Find()}/");
        using var page = new SignInPage(server, new(new DataFolder(_folder), TimeProvider.System));
        var good = OrvaneIdentityAuth.GenerateLoginUrl(new string('a', 43), $"{server}oauth2/authorize");

        var hostile = await Fill(good, "<script>\"'", "jo@night.example");
        Assert.DoesNotContain("<script>", hostile);
        Assert.Contains("&lt;script&gt;&quot;&#39;", await Fill(good, "<script>\"'", "nowhere"));
        foreach (var bad in new[] { good.Replace("quartertomidnight:", "https:"), good.Replace("S256", "plain"), good.Replace("aaa", "") })
            Assert.Equal(HttpStatusCode.BadRequest, (await _browser.GetAsync(bad)).StatusCode);

        // Browsers state which page a form belongs to.
        foreach (var (origin, status) in new[] { (server.GetLeftPart(UriPartial.Authority), HttpStatusCode.OK), ("https://evil.example", HttpStatusCode.BadRequest), ("null", HttpStatusCode.BadRequest) })
        {
            using var form = new HttpRequestMessage(HttpMethod.Post, good) { Content = new FormUrlEncodedContent([new("name", "Jo"), new("email", "jo@night.example")]) };
            form.Headers.Add("Origin", origin);
            Assert.Equal(status, (await _browser.SendAsync(form)).StatusCode);
        }
    }

    [Fact]
    public void ACodeWorksOnceAndOnlyForItsOwnPlayerAndNotForLong()
    {
        var time = new ManualTime();
        var publisher = new FilePublisher(new DataFolder(_folder), time);
        var (challenge, secret) = OrvaneIdentityAuth.GeneratePKCE();
        string Code() => publisher.CreateCode("Jo", "jo@night.example", challenge)!;

        var late = Code();
        time.Advance(TimeSpan.FromMinutes(2));
        Assert.Null(publisher.SignIn(late, secret));
        var code = Code();
        Assert.Null(publisher.SignIn(code, OrvaneIdentityAuth.GeneratePKCE().Verifier)); // another window has received the link first
        var account = publisher.SignIn(code, secret)!.Value.Account;
        Assert.Null(publisher.SignIn(code, secret));

        var again = new FilePublisher(new DataFolder(_folder), time);
        Assert.Equal(("Jo", account), (again.Fetch(account).State.Name, again.Fetch(account).Account));
        Assert.Equal(OrvaneAccount.Empty, again.Fetch(new("", "somebody")).Account);
    }

    private async Task<string> Fill(string page, string name, string email)
    {
        using var answer = await _browser.PostAsync(page, new FormUrlEncodedContent([new("name", name), new("email", email)]));
        return await answer.Content.ReadAsStringAsync();
    }

    [GeneratedRegex(@"href=""quartertomidnight://oauth2/callback\?userState=Authenticated&amp;code=([\w-]{43})&amp;challenge=([\w-]{43})""")]
    private static partial Regex WayBack();
}
