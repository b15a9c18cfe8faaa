using System.Collections.Specialized;
using System.Net;
using System.Text;
using System.Web;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Local;
using static System.Net.WebUtility;

namespace QVX.Tools;

/// <summary>The web page on which players sign in to the small publisher. It only ever redirects to the game's own link.</summary>
public sealed class SignInPage : IDisposable
{
    private const int MaxForm = 4096, MaxName = 30, MaxEmail = 100;

    private static readonly TimeSpan FormLimit = TimeSpan.FromSeconds(5);

    private readonly HttpListener _listener = new();
    private readonly FilePublisher _publisher;

    /// <param name="server">The back end's address, which ends with a slash. The page is served below it.</param>
    public SignInPage(Uri server, FilePublisher publisher)
    {
        _publisher = publisher;
        _listener.Prefixes.Add(new Uri(server, "oauth2/").ToString());
        _listener.StartWarm();
        _ = _listener.ServeAll(Serve);
    }

    public void Dispose() => _listener.Close();

    private async Task Serve(HttpListenerContext http)
    {
        try
        {
            var (status, body) = await Answer(http.Request);
            var page = Encoding.UTF8.GetBytes(Frame(body));
            var response = http.Response;
            (response.StatusCode, response.ContentType, response.ContentLength64) = ((int)status, "text/html; charset=utf-8", page.Length);
            response.Headers["Cache-Control"] = "no-store"; // the page may contain a code
            response.Headers["Referrer-Policy"] = "same-origin"; // without a referrer, browsers do not send the form's origin
            response.Headers["X-Content-Type-Options"] = "nosniff";
            response.Headers["Content-Security-Policy"] = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'; base-uri 'none'";
            await response.OutputStream.WriteAsync(page);
            response.Close();
        }
        catch (Exception e)
        {
            if (e is not (HttpListenerException or ObjectDisposedException or IOException or TimeoutException)) Log.Error(e);
            http.Response.Abort();
        }
    }

    private async Task<(HttpStatusCode Status, string Body)> Answer(HttpListenerRequest request)
    {
        if (request.Url?.Segments[^1] != "authorize") return (HttpStatusCode.NotFound, "<p>Page not found.</p>");
        var asked = HttpUtility.ParseQueryString(request.Url.Query);
        if (!IsFromTheGame(asked)) return (HttpStatusCode.BadRequest, "<p>To sign in, choose “Sign in” on the title page of the game. It opens this page.</p>");
        if (request.HttpMethod == "GET") return (HttpStatusCode.OK, Form("", "", ""));
        if (request.HttpMethod != "POST" || !IsFromThisPage(request) || request.ContentLength64 is < 0 or > MaxForm) return (HttpStatusCode.BadRequest, "<p>Invalid request.</p>");

        using var reader = new StreamReader(request.InputStream, Encoding.UTF8);
        var form = HttpUtility.ParseQueryString(await reader.ReadToEndAsync().WaitAsync(FormLimit));
        var (name, email) = ((form["name"] ?? "").Trim(), (form["email"] ?? "").Trim());
        if (name.Length is 0 or > MaxName || name.Any(char.IsControl)) return (HttpStatusCode.BadRequest, Form(name, email, $"The name must have 1 to {MaxName} characters."));
        if (!IsEmail(email)) return (HttpStatusCode.BadRequest, Form(name, email, "This is not a valid e-mail address."));
        return _publisher.CreateCode(name, email.ToLowerInvariant(), asked["code_challenge"]!) is { } code
            ? (HttpStatusCode.OK, WayBack(name, code, asked["code_challenge"]!))
            : (HttpStatusCode.ServiceUnavailable, Form(name, email, "Too many players are signing in. Try again in two minutes."));
    }

    private static bool IsFromTheGame(NameValueCollection asked) =>
        asked["client_id"] == OrvaneIdentityAuth.ClientId && asked["response_type"] == "code" && asked["code_challenge_method"] == "S256"
        && asked["redirect_uri"] == OrvaneIdentityAuth.OAuthRedirectUrl && asked["code_challenge"]?.Length == 43;

    /// <summary>Rejects forms from other pages, which could use up all codes.</summary>
    private static bool IsFromThisPage(HttpListenerRequest request) =>
        request.Headers["Origin"] is not { } origin || origin == request.Url!.GetLeftPart(UriPartial.Authority);

    private static bool IsEmail(string text) =>
        text.Length <= MaxEmail && text.Split('@') is [{ Length: > 0 }, { Length: > 2 } host] && host.Contains('.') && !text.Any(static sign => char.IsControl(sign) || char.IsWhiteSpace(sign));

    /// <summary>Returns a form that is sent to its own address, whose query contains the challenge.</summary>
    private static string Form(string name, string email, string mistake) => $"""
        <form method="post">
        <label>Name <input name="name" value="{HtmlEncode(name)}" maxlength="{MaxName}" required autofocus></label>
        <label>E-mail <input name="email" type="email" value="{HtmlEncode(email)}" maxlength="{MaxEmail}" required></label>
        <p class="mistake">{mistake}</p>
        <button>Sign in</button>
        </form>
        <p>For testing only: it needs no password and sends no e-mail. Use any address, such as jo@night.example.</p>
        """;

    /// <summary>Returns a page that leads back to the game. Some browsers follow the link automatically, others need a click.</summary>
    /// <param name="challenge">Tells the game that has opened this page from the others on the machine, which also receive the link.</param>
    private static string WayBack(string name, string code, string challenge)
    {
        var link = HtmlEncode($"{OrvaneIdentityAuth.OAuthRedirectUrl}?userState=Authenticated&code={code}&challenge={Uri.EscapeDataString(challenge)}");
        return $"""
            <meta http-equiv="refresh" content="0;url={link}">
            <p>Welcome, {HtmlEncode(name)}.</p>
            <a class="button" href="{link}">Back to the game</a>
            """;
    }

    private static string Frame(string body) => $$"""
        <!doctype html>
        <html lang="en">
        <meta charset="utf-8">
        <meta name="viewport" content="width=device-width">
        <title>Orvane: sign in</title>
        <style>
        body { background: #12141a; color: #e9ecf2; font: 18px/1.5 sans-serif; max-width: 24em; margin: 15vh auto; padding: 0 1em }
        label, input, button, .button { display: block; width: 100%; box-sizing: border-box }
        input { margin: .2em 0 1em; padding: .6em; font: inherit; color: inherit; background: #1e222c; border: 1px solid #465; border-radius: 4px }
        button, .button { padding: .7em; font: bold 1em sans-serif; text-align: center; text-decoration: none; color: #12141a; background: #c6f135; border: 0; border-radius: 4px }
        .mistake { color: #ff8a70 } .mistake:empty { display: none }
        </style>
        <h1>Orvane</h1>
        {{body}}
        </html>
        """;
}
