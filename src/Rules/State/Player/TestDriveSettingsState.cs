using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

[Record]
public enum Surface
{
    ASPHALT = 0,
    WET_ASPHALT = 1,
}

/// <summary>The settings of the player's last test drive.</summary>
[Record]
public sealed class TestDriveSettingsState
{
    public Distance Distance { get; set; } = Distance.Distance14;
    public bool HasBurnout { get; set; } = true;
    public Surface RaceSurface { get; set; }
    public bool IsManualStart { get; set; }

    [ClientCommand]
    public sealed class TestDriveSettingsChangedCommand(Distance distance, bool hasBurnout, Surface surface, bool isManualStart) : Command
    {
        [JsonProperty] private Distance _distance = distance;
        [JsonProperty] private bool _hasBurnout = hasBurnout;
        [JsonProperty] private Surface _raceSurface = surface;
        [JsonProperty] private bool _isManualStart = isManualStart;

        protected override void Execute()
        {
            var settings = Context.PlayerState.TestDriveSettings;
            settings.Distance = _distance;
            settings.HasBurnout = _hasBurnout;
            settings.RaceSurface = _raceSurface;
            settings.IsManualStart = _isManualStart;
        }
    }
}
