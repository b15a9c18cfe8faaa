using QVX.Cloud.Shared.Data;

namespace QVX.Race;

public sealed partial class RaceClient
{
    /// <summary>A car that is to be built for a race.</summary>
    /// <param name="Customization">None keeps the stock look.</param>
    public readonly record struct CarParams(string AssetName, bool IsWetAsphalt, RaceCarUpgradeParams UpgradeParams, Customize? Customization = null);
}
