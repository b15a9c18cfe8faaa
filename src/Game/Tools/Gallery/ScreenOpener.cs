using QVX.Render;
using Vantra;

namespace QVX.Tools;

/// <summary>A gallery page that opens a screen as the game does.</summary>
internal sealed class ScreenOpener : Component
{
    /// <summary>Called when the page has been built.</summary>
    [Authored] public required Func<Task> Open { get; init; }

    /// <summary>Completes when the page shows what it is for.</summary>
    public Task? Opening { get; private set; }

    protected override void OnStart()
    {
        // The player's settings contain a quality tier, but the picture keeps the one that was asked for.
        var tier = Quality.Level;
        Services.Settings.QualityLevel = tier;
        Opening = Open();
        Opening.Forget();
    }
}
