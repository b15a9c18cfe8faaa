using Vantra;

namespace QVX;

/// <summary>Shows web pages.</summary>
public interface IWebViewService
{
    void OpenUrl(string url);

    /// <summary>Of a page that stands over the game.</summary>
    void CloseView();
    Task Initialize();
}

/// <summary>Shows pages over the game. A build for a phone puts it into the services before the game starts; a desktop has browsers instead.</summary>
public interface IWebViews
{
    /// <summary>Loads what a page stands in.</summary>
    Task Initialize();

    IWebView Open(string url);
}

/// <summary>A page over the game.</summary>
public interface IWebView
{
    /// <summary>By the player.</summary>
    event Action? Closed;
    void Close();
}

public sealed class WebViewService : IWebViewService
{
    private IWebView? _webView;

    private static IWebViews? Views => Services.Find<IWebViews>();

    public void OpenUrl(string url) => OpenExternalBrowser(url);

    public void OpenExternalBrowser(string url) => Desktop.Open(url);

    /// <summary>Over the game, where the platform can do that; there is one such page at a time.</summary>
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
    public static IWebViewService WebView => GetOrTwin<IWebViewService, WebViewService>();
}
