using Vantra;

namespace QVX.Tools;

/// <summary>Pieces that show a player: a made-up one signs in, they appear, and the page fills them.</summary>
internal sealed class FilledPage : Component
{
    [Authored] public required SceneObject Content { get; init; }

    /// <summary>Names of the player's cars; the first one is current.</summary>
    [Authored] public string[] Cars { get; init; } = [];
    [Authored] public required Func<DemoPlayer, Task> Fill { get; init; }

    /// <summary>A page of the gallery whose pieces wait for their player.</summary>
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
        await Fill(player.Rest());
    }
}
