using Vantra;

namespace QVX.Tests;

public sealed class WebViewTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _seen = [];

    public void Dispose() => _loop.Dispose();

    private sealed class FakeWebViews(List<string> seen) : IWebViews
    {
        public List<Page> Pages { get; } = [];

        public Task Initialize() => Task.CompletedTask;

        public IWebView Open(string url)
        {
            seen.Add(url);
            Pages.Add(new(() => seen.Remove(url)));
            return Pages[^1];
        }
    }

    private sealed class Page(Action remove) : IWebView
    {
        public event Action? Closed;

        public void Close() => remove();

        public void PressClose()
        {
            remove();
            Closed?.Invoke();
        }
    }

    [Fact]
    public void OnlyOnePageAtATimeIsOpenOverTheGame()
    {
        var phone = new FakeWebViews(_seen);
        Services.Set<IWebViews>(phone);
        var service = new WebViewService();

        service.OpenInternalBrowser("terms");
        service.OpenInternalBrowser("account");
        Assert.Equal(["account"], _seen);

        phone.Pages[0].PressClose(); // the event of an old page, which comes late
        service.CloseView();
        Assert.Empty(_seen);
        service.CloseView();
    }
}
