using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class HudFeedTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly HudMessageFactory _feed;

    public HudFeedTests()
    {
        var hud = HudTemplate.Build();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), hud });
        _feed = hud.GetBelow<HudMessageFactory>()!;
        _loop.Step(.02);
    }

    public void Dispose() => _loop.Dispose();

    private string[] Shown => [.. _feed.MessagesRoot.GetAllBelow<HudMessageView>().Select(view => string.Join("/", view.Object.GetAllBelow<Label>().Select(label => label.Text)))];

    [Fact]
    public void MessagesAreShownBelowEachOtherAndDisappear()
    {
        HudMessageData once = new() { IsOneShot = true, HeaderText = "Rival", BodyText = "Nitro" };
        _feed.ShowMessage(once);
        _feed.ShowMessage(new HudMessageData { BodyText = "02.134" });
        _feed.ShowMessage(once);
        Assert.Equal(["Rival/Nitro", "02.134"], Shown);

        for (var i = 0; i < 150; i++) _loop.Step(.02);
        Assert.Empty(Shown);
        _feed.ShowMessage(once);
        Assert.Empty(Shown);
    }
}
