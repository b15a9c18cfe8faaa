using Vantra;

namespace QVX.Tools;

/// <summary>A gallery page that opens a screen as the game does.</summary>
internal sealed class OpensScreen : Component
{
    /// <summary>Begins when the page stands.</summary>
    [Authored] public required Func<Task> Open { get; init; }

    protected override void OnStart() => Open().Forget();
}
