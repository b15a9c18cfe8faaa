using System.Numerics;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Ui;

/// <summary>A game with its screen manager, stepped by the test. Errors in its log are recorded.</summary>
internal sealed class ScreenStage : IDisposable
{
    private readonly GameLoop _loop = new();

    static ScreenStage() => Catalogue.Add(typeof(Screens).Assembly);

    public ScreenStage()
    {
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
        };
        Catalogue.Add(typeof(ScreenStage).Assembly);
        Screens.Initialization();
        Step();
    }

    public List<string> Errors { get; } = [];

    /// <summary>Opens a screen whose type is only known at run time.</summary>
    public static Task Open(Type screen) => (Task)Call(nameof(Screens.PushAndOpen), screen);

    /// <summary>Closes a screen whose type is only known at run time.</summary>
    public static Task Close(Type screen) => (Task)Call(nameof(Screens.PopScreen), screen);

    public void Step(double seconds = 1 / 60.0) => _loop.Step(seconds);

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1 / 60.0) Step();
    }

    public void Finish(Task task)
    {
        TestWait.Until(() => task.IsCompleted, () => Step(), Errors);
        task.GetAwaiter().GetResult();
    }

    public T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.Result;
    }

    public void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Input.Feed(InputEvent.Release(key));
        Step();
    }

    /// <summary>Clicks a point in design coordinates, from the top left.</summary>
    public void Click(float x, float y)
    {
        var point = new Vector2(x, Window.Size.Y - y);
        Input.Feed(InputEvent.Down(point));
        Step();
        Input.Feed(InputEvent.Up(point));
        Step();
    }

    public void Dispose() => _loop.Dispose();

    private static object Call(string operation, Type screen) => typeof(Screens).GetMethods().First(method => method.Name == operation && method.IsGenericMethod)
        .MakeGenericMethod(screen).Invoke(null, null)!;
}
