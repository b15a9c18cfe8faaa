using System.Numerics;
using SkiaSharp;
using Utility.Gui.Editor;
using Vantra;
using Vantra.Gui;
using Vantra.Ui;

namespace Vantra.Tests.Gui;

/// <summary>A window of a developer tool at the top left, operated by pointer and keys.</summary>
public sealed class GuiTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(1920, 1080));
    private Action _content = static () => { };
    private SKRect _window = SKRect.Create(100, 100, 600, 400);

    public GuiTests()
    {
        _loop.Part<UserInterface>();
        _loop.Part<GuiPass>().Drawing += () => _window = GuiLayout.Window(1, _window, _ => _content());
    }

    public void Dispose()
    {
        _surface.Dispose();
        _loop.Dispose();
    }

    [Theory]
    [InlineData("7.25", 7.25f)]
    [InlineData("fast", 5)]
    [InlineData("", 5)]
    public void OnlyValidNumbersAreAccepted(string typed, float expected)
    {
        var value = 5f;
        _content = () => value = GuiUtils.DrawFloatField(value);
        Draw();
        Click(150, 125);
        foreach (var _ in "5.0") Feed(InputEvent.Press(Key.Backspace));
        foreach (var character in typed) Feed(InputEvent.Type(character.ToString()));
        Assert.Equal(expected, value);

        void Feed(InputEvent e)
        {
            Input.Feed(e);
            Draw();
        }
    }

    [Fact]
    public void ANumberThatIsOnlyDisplayedKeepsAllItsDigits()
    {
        var value = .004f;
        _content = () => value = GuiUtils.DrawFloatField(value);
        Draw();
        Assert.Equal(.004f, value);
    }

    [Fact]
    public void ARowIsSelectedByAClickAndTheSelectionEndsIfTheListBecomesTooShort()
    {
        string[] cars = ["Boxen", "Tik", "Vixa"];
        var (scroll, selected, car) = (Vector2.Zero, 0, default(string));
        _content = () => GuiUtils.DrawSelectableDataListScrollView(null, ref scroll, cars, ref selected, ref car, static (string name) => name);
        Draw();
        Click(150, 175); // the second row
        Assert.Equal((1, "Tik"), (selected, car));
        Click(150, 175);
        Assert.Equal((1, "Tik"), (selected, car));

        cars = ["Boxen"];
        Draw();
        Assert.Equal((-1, null), (selected, car));
    }

    [Fact]
    public void ALongListScrollsAndRowsOutsideCannotBePressed()
    {
        var (scroll, pressed) = (Vector2.Zero, -1);
        _content = () =>
        {
            GuiUtils.DrawDataListScrollView("Numbers", ref scroll, Enumerable.Range(0, 100), (int number) =>
            {
                if (GuiLayout.Button($"{number}")) pressed = number;
            });
            GuiLayout.Label("below");
        };
        Draw();
        Click(140, 490);
        Assert.Equal(-1, pressed);
        Input.Feed(InputEvent.Move(FromTop(140, 300)));
        Input.Feed(InputEvent.Wheel(new(0, -1000)));
        Draw();
        Draw();
        Click(140, 430);
        Assert.Equal(99, pressed);
    }

    [Fact]
    public void DraggingAWindowSendsNoInputToTheGame()
    {
        var clicks = 0;
        var button = new Button();
        button.SetAction(() => clicks++);
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("screen") { new ScreenLayer(), new SceneObject("button") { Place.Fill(), button } } });
        _content = GuiLayout.DragWindow;
        Draw();
        Input.Feed(InputEvent.Down(FromTop(300, 300)));
        Draw();
        Input.Feed(InputEvent.Move(FromTop(350, 320)));
        Draw();
        Input.Feed(InputEvent.Up(FromTop(350, 320)));
        Draw();
        Assert.Equal((SKRect.Create(150, 120, 600, 400), 0), (_window, clicks));

        Click(1000, 800);
        Assert.Equal(1, clicks);
    }

    private static Vector2 FromTop(float x, float y) => new(x, Window.Size.Y - y);

    private void Draw()
    {
        _loop.Step(1 / 60.0, draws: false);
        _loop.Part<GuiPass>().Draw(_surface.Canvas);
    }

    private void Click(float x, float y)
    {
        Input.Feed(InputEvent.Move(FromTop(x, y)));
        Input.Feed(InputEvent.Down(FromTop(x, y)));
        Draw();
        Input.Feed(InputEvent.Up(FromTop(x, y)));
        Draw();
    }
}
