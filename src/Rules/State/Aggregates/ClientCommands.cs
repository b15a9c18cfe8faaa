using System.Collections.Frozen;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;

namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>
/// The commands that a back end accepts from a player's client. All others are its own: with them a client could give
/// itself anything.
/// </summary>
public static class ClientCommands
{
    private static readonly FrozenSet<Type> Accepted = new[]
    {
        typeof(PlayerFinishTutorialCommand),
        typeof(PlayerResetTutorialCommand),
        typeof(PlayerSelectCarCommand),
        typeof(TestDriveSettingsState.TestDriveSettingsChangedCommand),
        typeof(CarTuningState.TuningCommand),
        typeof(CarTuningState.CarGearboxTuningCommand),
        typeof(StartCampaignRaceCommand),
        typeof(FinishCampaignRaceCommand), // once for each campaign race that was settled, and with its outcome
        typeof(GrantUnlockCommand),
        typeof(UpdateMissionProgressCommand),
        typeof(ClaimMissionRewardCommand),
        typeof(ClaimDailyRewardCommand),
        typeof(IncrementLimitedPurchaseCommand),
        typeof(PurchaseProductCommand),
        typeof(SetRaceServerRegionCommand),
        typeof(NotificationReadCommand),
        typeof(InitializeGameContextCommand), // only while the player has no state
        typeof(UpdateVersionCommand),
        typeof(RevalidateOrvaneStateCommand),
        typeof(PvpMakeStakeCommand), // as far as it allows itself
    }.ToFrozenSet();

    public static bool IsAccepted(IAggregateCommand command) => Accepted.Contains(command.GetType());
}
