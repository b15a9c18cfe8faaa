using QVX.UI;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Race;

/// <summary>Who sits in the other car of a campaign race.</summary>
/// <param name="Before">What he says on the way to the line.</param>
/// <param name="After">What he says when he has lost.</param>
public sealed record CampaignRival(string Name, string? Before, string? After)
{
    /// <summary>None for other races, and for one whose driver nobody knows.</summary>
    public static CampaignRival? Of(CampaignRaceBalance? race)
    {
        if (race is null || GameContent.City.Rivals.FirstOrDefault(rival => rival.Name == race.Name) is not { } rival) return null;
        return GameContent.City.FindDriver(rival.Driver) is { } driver ? new(driver.FullName, Say(rival.BeforeKey), Say(rival.AfterKey)) : null;
    }

    private static string? Say(string? key) => string.IsNullOrEmpty(key) ? null : key.Localize();
}
