using Vantra;

namespace QVX;

/// <summary>Shows web pages.</summary>
public interface IWebViewService
{
    void OpenUrl(string url);

    /// <summary>Closes a page that was opened over the game.</summary>
    void CloseView();
    Task Initialize();
}

/// <summary>Shows web pages over the game. Phone builds register it before the game starts; desktops use the browser instead.</summary>
public interface IWebViews
{
    /// <summary>Loads the component that displays the pages.</summary>
    Task Initialize();

    IWebView Open(string url);
}

/// <summary>A page over the game.</summary>
public interface IWebView
{
    /// <summary>Raised when the player closes the page.</summary>
    event Action? Closed;
    void Close();
}

public sealed class WebViewService : IWebViewService
{
    private IWebView? _webView;

    private static IWebViews? Views => Services.Find<IWebViews>();

    public void OpenUrl(string url) => OpenExternalBrowser(url);

    public void OpenExternalBrowser(string url) => Desktop.Open(url);

    /// <summary>Opens a page over the game where the platform supports that, and closes the previous one.</summary>
    public void OpenInternalBrowser(string url)
    {
        CloseView();
        if (Views is not { } views)
        {
            OpenExternalBrowser(url);
            return;
        }
        var opened = _webView = views.Open(url);
        opened.Closed += () =>
        {
            if (_webView == opened) _webView = null;
        };
    }

    public void CloseView()
    {
        var open = _webView;
        _webView = null;
        open?.Close();
    }

    public Task Initialize() => Views?.Initialize() ?? Task.CompletedTask;
}

public static partial class Services
{
    public static IWebViewService WebView => GetOrCreate<IWebViewService, WebViewService>();
}
