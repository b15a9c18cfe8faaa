using QVX.Render;
using Vantra;

namespace QVX.Tools;

/// <summary>A gallery page that opens a screen as the game does.</summary>
internal sealed class OpensScreen : Component
{
    /// <summary>Begins when the page stands.</summary>
    [Authored] public required Func<Task> Open { get; init; }

    protected override void OnStart()
    {
        // The player's settings come with him; the picture keeps the tier that it was asked for.
        var tier = Quality.Level;
        Services.Settings.QualityLevel = tier;
        Open().Forget();
    }
}
