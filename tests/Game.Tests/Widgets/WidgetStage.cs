using QVX.Tests.Session;
using QVX.Tests.Ui;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

/// <summary>A canvas for widgets, and a player whose data they show.</summary>
internal sealed class WidgetStage : IDisposable
{
    private readonly SceneObject _canvas;

    public WidgetStage(params ReadOnlySpan<string> cars)
    {
        var balance = TestContent.Balance;
        Player = new(balance, cars);
        Services.Set<UserData>(Player);
        Services.Set<INavigator>(new GarageDeepLink());
        Scenes.Active.Add(_canvas = new("canvas") { new Canvas() });
    }

    public ScreenStage Screens { get; } = new();
    public DemoPlayer Player { get; }

    public T Add<T>(T widget, SceneObject built) where T : Component
    {
        _canvas.Add(built);
        return widget;
    }

    /// <summary>Lets widgets repaint, which takes them a frame or two.</summary>
    public void Settle() => Screens.Run(.1);

    public void Dispose() => Screens.Dispose();
}
