using Q2X;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.UI;

/// <summary>What races of the campaign open: kinds of races, and clubs.</summary>
internal static class Unlocks
{
    /// <summary>By which clubs are known here; modes are by the names of their records.</summary>
    public const string Clubs = "clubs";

    /// <summary>For something that is still locked: the race that has to be won for it.</summary>
    /// <param name="say">Shows a text by its key.</param>
    public static void Explain(string? unlock, Action<string, object?[]> say)
    {
        if (Array.Find(Services.Balance.CampaignRaces, race => race.GrantedUnlock == unlock) is { } key) say("lbl_opens_after", [key.CampaignChapter.TitleId.Localize(), key.Order]);
        else say("lbl_mode_unlock", []);
    }

    /// <summary>What a won race has opened, if the player has not been told before: its name and what it is.</summary>
    public static IEnumerable<(string Title, string Description)> TellNews(CampaignRaceBalance? race)
    {
        if (string.IsNullOrEmpty(race?.GrantedUnlock) || !Note("told", race.GrantedUnlock)) yield break;
        foreach (var mode in Services.Balance.RaceModes)
            if (!mode.IsInvisible && mode.UnlockRequired == race.GrantedUnlock) yield return (mode.TitleId, mode.TitleId + "_desc");
        if (Services.Balance.ClubSettings?.UnlockRequired == race.GrantedUnlock) yield return ("lbl_menu_club", "lbl_joinclub_popup");
    }

    /// <summary>Open, and the player has not looked at it yet.</summary>
    public static bool IsNew(string name, string? unlock) => !string.IsNullOrEmpty(unlock) && Services.User.HasUnlock(unlock) && !AppData.Preferences.Has(Key("seen", name));

    public static void See(string name) => Note("seen", name);

    private static string Key(string what, string name) => $"unlock.{what}.{Services.User.Id}.{name}";

    /// <returns>Whether it is new.</returns>
    private static bool Note(string what, string name)
    {
        var key = Key(what, name);
        if (AppData.Preferences.Has(key)) return false;
        AppData.Preferences.Set(key, 1);
        return true;
    }
}
