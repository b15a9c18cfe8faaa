using Vantra;

namespace QVX.Tools;

/// <summary>A page whose controls show a player's data. A made-up player signs in, the controls appear, and the page fills them.</summary>
internal sealed class FilledPage : Component
{
    [Authored] public required SceneObject Content { get; init; }

    /// <summary>Names of the player's cars; the first one is current.</summary>
    [Authored] public string[] Cars { get; init; } = [];
    [Authored] public required Func<DemoPlayer, Task> Fill { get; init; }

    /// <summary>Creates a gallery page whose controls are hidden until the player has signed in.</summary>
    public static SceneObject[] Build(string name, string[] cars, Func<DemoPlayer, Task> fill, params ReadOnlySpan<SceneObject> pieces)
    {
        var content = new SceneObject("content", active: false);
        foreach (var piece in pieces) content.Add(piece);
        return Gallery.Page(name, new SceneObject("filled") { new FilledPage { Content = content, Cars = cars, Fill = fill }, content });
    }

    protected override void OnStart() => Show().Forget();

    private async Task Show()
    {
        var player = await DemoPlayer.SignIn(Cars);
        Content.SetActive(true);
        await Fill(player.FinishJobs());
    }
}
