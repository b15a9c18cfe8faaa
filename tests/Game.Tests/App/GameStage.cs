using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>The whole game without a window, stepped by the test, starting from an empty scene. Errors in its log are recorded.</summary>
internal sealed class GameStage : IDisposable
{
    private readonly GameLoop _loop = new();

    static GameStage()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public GameStage(string scene = "Test/Empty")
    {
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
        };
        Scenes.Load(scene);
    }

    public List<string> Errors { get; } = [];

    [Address("Test/Empty")]
    private static SceneObject[] Empty() => [];

    /// <summary>Closes dialogues immediately.</summary>
    public static void ReadDialogue()
    {
        if (Screens.CurrentScreen is DialogPopup { IsActive: true } dialogue) dialogue.CanHide();
    }

    public void Step()
    {
        ReadDialogue();
        _loop.Step(1 / 60.0, draws: false);
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1 / 60.0) Step();
    }

    public void Until(Func<bool> condition) => TestWait.Until(condition, Step, Errors);

    public T Finish<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return task.Result;
    }

    public void Finish(Task task)
    {
        Until(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public void Dispose() => _loop.Dispose();
}
