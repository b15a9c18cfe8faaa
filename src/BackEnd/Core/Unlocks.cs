using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>Checks what a player has unlocked by winning races.</summary>
internal static class Unlocks
{
    public static bool IsUnlocked(GameContext game, string? unlock) =>
        string.IsNullOrEmpty(unlock) || game.GrantedUnlocks.Contains(unlock)
        || game.GameBalance.HasUnlockFromCampaignRace(game.PlayerState.CampaignProgress, unlock);

    /// <param name="race">The name of a campaign race; empty for none.</param>
    public static bool IsWon(GameContext game, string? race) => string.IsNullOrEmpty(race)
        || Array.Find(game.GameBalance.CampaignRaces, candidate => candidate.Name == race) is { } found
            && new Cloud.Shared.Data.CampaignRace(found) <= game.PlayerState.CampaignProgress.LatestPassedRace;
}
