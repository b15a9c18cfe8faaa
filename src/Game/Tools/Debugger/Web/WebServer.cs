using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using QVX;
using QVX.Cloud.Shared.Remote.Local;
using Vantra;

namespace YKDebugger.CodeBase;

/// <summary>Shows the log in a browser, and runs cheats from there.</summary>
public sealed class WebServer : IDisposable
{
    private const string ExecuteCheatRoute = "executeCheat/", Plain = "text/plain";

    private static readonly TimeSpan CheatTimeout = TimeSpan.FromSeconds(10);

    private readonly HttpListener _listener = new();
    private readonly UIActionInvoker _game = new();
    private readonly ILogContainer _logs;
    private readonly CheatContainer _cheats;
    private readonly Index _page;

    /// <exception cref="HttpListenerException">The port is in use.</exception>
    public WebServer(YkDebuggerConfig config, ILogContainer logContainer, ApplicationInfo applicationInfo, CheatContainer cheatContainer)
    {
        (_logs, _cheats, _page) = (logContainer, cheatContainer, new Index(applicationInfo, config));
        // On a network, the secret in its address is the only protection of the page.
        var secret = IsOfThisMachine(config.HostName) ? "" : RandomNumberGenerator.GetHexString(32, lowercase: true) + "/";
        Address = new($"http://{config.HostName}:{config.Port}/{secret}");
        _listener.Prefixes.Add(config.HostName == "0.0.0.0" ? $"http://*:{config.Port}/{secret}" : Address.ToString());
        if (config.HostName == "127.0.0.1") _listener.Prefixes.Add($"http://localhost:{config.Port}/"); // as people type it
        _listener.StartWarm();
        _ = _listener.ServeAll(Serve);
    }

    /// <summary>Address of the page.</summary>
    public Uri Address { get; }

    public void Dispose() => _listener.Close();

    private static bool IsOfThisMachine(string host) => host == "localhost" || IPAddress.TryParse(host, out var ip) && IPAddress.IsLoopback(ip);

    private async Task Serve(HttpListenerContext http)
    {
        try
        {
            var (status, type, text) = await Answer(http.Request).ConfigureAwait(false);
            var body = Encoding.UTF8.GetBytes(text);
            (http.Response.StatusCode, http.Response.ContentType, http.Response.ContentLength64) = (status, type + "; charset=utf-8", body.Length);
            http.Response.Headers["X-Content-Type-Options"] = "nosniff";
            await http.Response.OutputStream.WriteAsync(body).ConfigureAwait(false);
            http.Response.Close();
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or IOException or SocketException)
        {
            // The browser has gone.
        }
    }

    private async Task<(int Status, string Type, string Text)> Answer(HttpListenerRequest request)
    {
        // The address as it was sent, because a cheat's name may contain a slash.
        var path = request.RawUrl!.Split('?')[0][Address.AbsolutePath.Length..];
        if (request.HttpMethod == "GET" && path == "get-logs") return GetLogs();
        if (request.HttpMethod == "GET" && path == "get-cheats") return GetCheats();
        if (request.HttpMethod != "POST") return DefaultRoute();

        // Any other page in the same browser could send a POST request.
        if (request.Headers["Origin"] is { } origin && origin != $"http://{request.UserHostName}") return (403, Plain, "Only the debugger's own page may send this request.");
        if (path == "clear-logs") return ClearLogs();
        if (path.StartsWith(ExecuteCheatRoute, StringComparison.Ordinal)) return await ExecuteCheat(WebUtility.UrlDecode(path[ExecuteCheatRoute.Length..])).ConfigureAwait(false);
        return DefaultRoute();
    }

    private (int Status, string Type, string Text) GetLogs() => (200, Plain, JsonConvert.SerializeObject(_logs.Records));

    private (int Status, string Type, string Text) GetCheats() =>
        (200, Plain, JsonConvert.SerializeObject(_cheats.Select(cheat => new OptionData(cheat.Category, cheat.Name))));

    private (int Status, string Type, string Text) ClearLogs()
    {
        _logs.Clear();
        return (200, Plain, "Logs cleared");
    }

    private (int Status, string Type, string Text) DefaultRoute() => (200, "text/html", _page.Html);

    /// <summary>Runs a cheat, and answers when it is done. The status tells scripts whether it has worked.</summary>
    private async Task<(int Status, string Type, string Text)> ExecuteCheat(string name)
    {
        if (_cheats.FirstOrDefault(cheat => cheat.Name == name) is not { } cheat) return (404, Plain, $"There is no cheat {name}");
        try
        {
            await _game.Invoke(cheat.Action).WaitAsync(CheatTimeout).ConfigureAwait(false);
            return (200, Plain, $"Cheat {name} executed");
        }
        catch (Exception e)
        {
            return (500, Plain, $"Cheat {name} failed: {e.Message}");
        }
    }
}
