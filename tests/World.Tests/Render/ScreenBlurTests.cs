using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class ScreenBlurTests : IDisposable, IBlurStack
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _drawn = [];
    private readonly List<SceneObject> _screens = [];

    public ScreenBlurTests() => ScreenBlurController.Stack = this;

    public BlurQuality BlurUIQuality => BlurQuality.OneFrameOnly;
    public int BlurLayer { get; } = Layers.Define("UI Blur");
    public int CurrentBlurInStackIndex => _screens.FindLastIndex(screen => screen.Get<ScreenBlur>() is not null);

    public int GetInStackIndex(ScreenBlurController screen) => _screens.IndexOf(screen.Object);
    void IBlurStack.RenderBlurUI(RenderTarget rt, bool renderAll) => _drawn.Add($"{rt.Name}{(renderAll ? " with itself" : "")}");

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void OnlyTheTopmostBlurredScreenIsRenderedAndOnASlowMachineOnlyOnce()
    {
        SceneObject garage = Open("garage"), shop = Open("shop", new ScreenBlur()), popup = Open("popup", new ScreenBlur()), message = Open("message");
        _loop.Step(.016);
        _loop.Step(.016);

        Assert.Equal(["UI Blur RT popup"], _drawn);
        Assert.Equal((0, 0), (garage.Layer, shop.Layer));
        Assert.Equal((BlurLayer, BlurLayer), (popup.Layer, message.Layer)); // above the blurred picture

        popup.Get<ScreenBlur>()!.ForceUpdate(blurAll: true);
        _loop.Step(.016);
        Assert.Equal("UI Blur RT popup with itself", _drawn[^1]);
    }

    private SceneObject Open(string name, ScreenBlur? blur = null)
    {
        var screen = new SceneObject(name) { new ScreenBlurController() };
        if (blur is not null) screen.Add(blur);
        _screens.Add(screen);
        Scenes.Active.Add(screen);
        return screen;
    }
}
