using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Orvane;
using Vantra;

namespace QVX.Tests.Analytics;

/// <summary>The events that the publisher receives.</summary>
[Collection("alone")]
public sealed class SnowplowTests : IDisposable
{
    private readonly TestCollector _collector = new();
    private readonly NewPlayerGame _game = new();

    public void Dispose()
    {
        _game.Dispose();
        _collector.Dispose();
    }

    [Fact]
    public void ThePublisherReceivesDataAboutTheGameButNothingPersonal()
    {
        foreach (var name in (string[])["snowplow.log", "snowplow.log_copy"]) AppData.Folder.Delete(name);
        Services.Set<IAnalyticsService>(new AnalyticsService().AddService(new SnowplowAnalyticsService(new Uri($"http://{_collector.Host}"), "org.example", AppEnvironment.Dev)));
        _game.Session.Run(Services.Analytics.Init());
        Log.Error("nobody is known yet");

        _game.Session.Run(Services.User.ReloadUser());
        NewPlayerGame.Player.PlayerContext.OrvaneAccount = new("guest", "");
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        for (var i = 0; i < 2; i++) Log.Error($"{home}/game/{new string('x', 600)} https://bucket.example/file?signature=abc");
        Log.Warning("of no interest");
        Services.Analytics.Shutdown();

        // Sent at the next start, together with its own events.
        Services.Set<IAnalyticsService>(new AnalyticsService().AddService(new SnowplowAnalyticsService(new Uri($"http://{_collector.Host}"), "org.example", AppEnvironment.Dev)));
        _game.Session.Run(Services.Analytics.Init());
        TestWait.Until(() => Told().Any(evt => IsOf(evt, "game_end")), _game.Session.Step);
        Services.Analytics.Shutdown();

        Assert.Equal(["boot_start/jsonschema/1-0-0", "client_device/jsonschema/2-0-1", "error/jsonschema/1-0-2", "boot_end/jsonschema/1-0-0", "game_end/jsonschema/1-0-0"],
            Told().Take(5).Select(evt => ((string)evt["schema"]!)["iglu:org.example/".Length..]));
        var error = Told().First(evt => IsOf(evt, "error"))["data"]!;
        Assert.Equal(("Error", 512), ((string)error["log_type"]!, ((string)error["error_message"]!).Length));
        Assert.Equal("guest", _collector.Events[2]["uid"]);
        Assert.Equal(Told().Count, _collector.Events.Select(evt => evt["eid"]).Distinct().Count());
        Assert.DoesNotMatch($@"(?i)\b{Regex.Escape(Environment.MachineName)}\b", string.Join('\n', Told()));
        Assert.DoesNotContain(home + "/", string.Join('\n', Told()));
    }

    [Theory]
    [InlineData(true, 9, 1)]
    [InlineData(true, 11, 2)]
    [InlineData(false, 4, 1)]
    [InlineData(false, 6, 2)]
    public void ASessionEndsWhenThereWereNoEventsForAWhile(bool isInFront, int minutes, int index)
    {
        using var stop = new CancellationTokenSource();
        var session = new SnowplowSession("guest", _game.Session.Time);
        session.Run(stop.Token).Forget();
        session.Describe("first");
        if (!isInFront) Input.Feed(new InputEvent(InputKind.FocusLost));
        for (var looks = 0; looks < 4 * minutes; looks++)
        {
            _game.Session.Time.Advance(TimeSpan.FromSeconds(15));
            _game.Session.Step();
        }
        var data = session.Describe("second")["data"]!;
        Assert.Equal((index, index == 1 ? "first" : "second"), ((int)data["sessionIndex"]!, (string?)data["firstEventId"]));
        stop.Cancel();
    }

    [Theory]
    [InlineData("6A1F1C5E-0B5E-4A53-9D77-0F6B0F6E2A11", "6a1f1c5e-0b5e-4a53-9d77-0f6b0f6e2a11")]
    [InlineData("", "[0-9a-f]{8}-([0-9a-f]{4}-){3}[0-9a-f]{12}")]
    public void EveryPlayerHasAnIdThatMatchesTheSchema(string account, string expected)
    {
        var session = new SnowplowSession(account, _game.Session.Time);
        string[] ids = [.. from evt in (string[])["first", "second"] select (string)session.Describe(evt)["data"]!["userId"]!];
        Assert.Matches($"^{expected}$", ids[0]);
        Assert.Equal(ids[0], ids[1]);
    }

    private static bool IsOf(JObject evt, string name) => ((string)evt["schema"]!).Contains($"/{name}/");

    private List<JObject> Told() => [.. _collector.Events.Select(evt => (JObject)JObject.Parse(Encoding.UTF8.GetString(Convert.FromBase64String((string)evt["ue_px"]!)))["data"]!)];
}
