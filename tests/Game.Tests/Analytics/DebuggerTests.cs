using System.Net;
using Newtonsoft.Json.Linq;
using Vantra;
using Vantra.Ui;
using YKDebugger.CodeBase;

namespace QVX.Tests.Analytics;

[Collection("alone")]
public sealed class DebuggerTests : IDisposable
{
    private readonly GameStage _stage = new();
    private readonly YkDebuggerConfig _config = new() { Port = FreePort.Find(), LogLimit = 3 };
    private readonly HttpClient _browser = new();
    private readonly LogContainer _logs;
    private readonly List<string> _done = [];
    private readonly WebServer _server;

    public DebuggerTests()
    {
        _logs = new(_config);
        _logs.Clear();
        _server = new(_config, _logs, new("A <b>game</b>", "1.2"), new()
        {
            { "Player", "rich & famous/1", () => _done.Add($"rich {GameLoop.IsGameThread}") },
            { "Player", "rich & famous/1", () => _done.Add("never") },
            { "Player", "broken", () => throw new InvalidOperationException("no player") },
        });
        _browser.BaseAddress = _server.Address;
    }

    public void Dispose()
    {
        _browser.Dispose();
        _server.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void TheLatestRecordsAreKeptAndCounted()
    {
        foreach (var text in (string[])["a", "a", "b", "a"]) _logs.RegisterLog(text, "", LogKind.Error);
        Assert.Equal(["a 2", "b 1", "a 3"], _logs.Records.Select(record => $"{record.Message} {record.Count}"));
    }

    [Fact]
    public void ABrowserCanReadTheLogAndRunCheats()
    {
        _logs.RegisterLog("Größe <script>", "where", LogKind.Warning);
        _logs.RegisterLog("a detail", "", LogKind.Debug);
        var records = JArray.Parse(Get("get-logs"));
        var record = records.Single(record => (string)record["Type"]! == "Warning");
        Assert.Equal("Log", (string)records.Single(record => (string)record["Message"]! == "a detail")["Type"]!);
        Assert.Equal(("Größe <script>", "where", 1), ((string)record["Message"]!, (string)record["StackTrace"]!, (int)record["Count"]!));
        Assert.Equal("rich & famous/1", (string)JArray.Parse(Get("get-cheats"))[0]["Name"]!);
        Assert.Contains("A &lt;b&gt;game&lt;/b&gt; v1.2", Get("anything"));

        Assert.Equal((HttpStatusCode.OK, "Cheat rich & famous/1 executed"), Post("executeCheat/rich+%26%20famous%2F1"));
        Assert.Equal(["rich True"], _done);
        Assert.Equal(HttpStatusCode.NotFound, Post("executeCheat/unknown").Status);
        Assert.Equal((HttpStatusCode.InternalServerError, "Cheat broken failed: no player"), Post("executeCheat/broken"));

        Assert.Contains("<title>", Get("clear-logs"));
        Assert.NotEmpty(_logs.Records);
        Assert.Equal((HttpStatusCode.OK, "Logs cleared"), Post("clear-logs"));
        Assert.Empty(_logs.Records);
    }

    [Fact]
    public void OtherPagesInTheSameBrowserHaveNoAccess()
    {
        Assert.Equal(HttpStatusCode.Forbidden, Post("executeCheat/rich+%26%20famous%2F1", "https://evil.example").Status);
        Assert.Equal(HttpStatusCode.OK, Post("executeCheat/rich+%26%20famous%2F1", _server.Address.ToString().TrimEnd('/')).Status);
        Assert.Single(_done);
    }

    [Fact]
    public void OnThisMachineItsNameAlsoWorks() =>
        Assert.Equal(HttpStatusCode.OK, _stage.Finish(_browser.GetAsync($"http://localhost:{_config.Port}/get-logs")).StatusCode);

    [Fact]
    public void InANetworkOnlyTheMachinesAddressWorks()
    {
        using var server = new WebServer(new() { HostName = "0.0.0.0", Port = FreePort.Find() }, _logs, new("", ""), []);
        var open = new Uri($"http://127.0.0.1:{server.Address.Port}/");
        Assert.Equal(HttpStatusCode.NotFound, _stage.Finish(_browser.GetAsync(new Uri(open, "get-logs"))).StatusCode);
        Assert.Equal(HttpStatusCode.OK, _stage.Finish(_browser.GetAsync(new Uri(open, server.Address.AbsolutePath + "get-logs"))).StatusCode);
    }

    [Fact]
    public void ThreeQuickPressesOpenTheLogOverTheGame()
    {
        _logs.RegisterLog(new string('x', 1000), "", LogKind.Log);
        var time = _logs.Records[^1].TimeStamp;
        new UiStateMachine(_config, _logs).Enter<ClosedState>();
        _stage.Step();
        foreach (var pause in (double[])[.1, .7, .1, .1]) // the third press is too late, and counts as the first again
        {
            Press<ClosedYkDebuggerWindow>(window => window.Open);
            _stage.Run(pause);
        }
        Assert.Null(Scenes.Find<LogRecordsWindow>());
        Press<ClosedYkDebuggerWindow>(window => window.Open);
        _stage.Step();

        var log = Scenes.Find<LogRecordsWindow>()!;
        Assert.Contains(Texts(log), text => text == $"[{time}] {new string('x', 300)}");
        for (var i = 0; i < 5; i++) Log.Info($"line {i}");
        Assert.Equal(["line 2", "line 3", "line 4"], Texts(log).Select(text => text[^6..]));

        var (place, size) = (log.MainPanel.AnchoredPosition, log.MainPanel.Size);
        Press<LogRecordsWindow>(window => window.FullScreen);
        Assert.Equal(log.Rect.Size, log.MainPanel.Size);
        Press<LogRecordsWindow>(window => window.FullScreen);
        Assert.Equal((place, size), (log.MainPanel.AnchoredPosition, log.MainPanel.Size));

        Press<LogRecordsWindow>(window => window.Clear);
        Assert.Empty(_logs.Records);
        Press<LogRecordsWindow>(window => window.Close);
        Assert.NotNull(Scenes.Find<ClosedYkDebuggerWindow>());
    }

    private static IEnumerable<string> Texts(LogRecordsWindow log) => log.Records.GetAllBelow<Label>().Select(label => label.Text);

    private static void Press<T>(Func<T, Button> button) where T : Component =>
        ((IPointerClick)button(Scenes.Find<T>()!)).OnPointerClick(new());

    private string Get(string path) => _stage.Finish(_browser.GetStringAsync(path));

    private (HttpStatusCode Status, string Text) Post(string path, string? origin = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, path);
        if (origin is not null) request.Headers.Add("Origin", origin);
        var answer = _stage.Finish(_browser.SendAsync(request));
        return (answer.StatusCode, _stage.Finish(answer.Content.ReadAsStringAsync()));
    }
}
