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

/// <summary>A desktop has browsers: no page opens inside the game.</summary>
public sealed class WebViewService : IWebViewService
{
    public void OpenUrl(string url) => Desktop.Open(url);
    public void CloseView() { }
    public Task Initialize() => Task.CompletedTask;
}

public static partial class Services
{
    public static IWebViewService WebView => GetOrTwin<IWebViewService, WebViewService>();
}
