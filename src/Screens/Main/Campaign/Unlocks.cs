using Q2X;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.UI;

/// <summary>What campaign races unlock: race modes, and clubs.</summary>
internal static class Unlocks
{
    /// <summary>The name of clubs here; modes go by the names of their records.</summary>
    public const string Clubs = "clubs";

    /// <summary>Tells the player which race they have to win to unlock something.</summary>
    /// <param name="say">Shows a text by its localization key.</param>
    public static void Explain(string? unlock, Action<string, object?[]> say)
    {
        if (Array.Find(Services.Balance.CampaignRaces, race => race.GrantedUnlock == unlock) is { } key) say("lbl_opens_after", [key.CampaignChapter.TitleId.Localize(), key.Order]);
        else say("lbl_mode_unlock", []);
    }

    /// <summary>Returns the localization keys of the name and description of what a won race has unlocked, unless the player was told before.</summary>
    public static IEnumerable<(string Title, string Description)> TakeUnannounced(CampaignRaceBalance? race)
    {
        // A victory that did not reach the back end has unlocked nothing.
        if (string.IsNullOrEmpty(race?.GrantedUnlock) || !Services.User.HasUnlock(race.GrantedUnlock) || !TryMark("told", race.GrantedUnlock)) yield break;
        foreach (var mode in Services.Balance.RaceModes)
            if (!mode.IsInvisible && mode.UnlockRequired == race.GrantedUnlock) yield return (mode.TitleId, mode.TitleId + "_desc");
        if (Services.Balance.ClubSettings?.UnlockRequired == race.GrantedUnlock) yield return ("lbl_menu_club", "lbl_joinclub_popup");
    }

    /// <summary>Whether something is unlocked that the player has not opened yet.</summary>
    public static bool IsNew(string name, string? unlock) => !string.IsNullOrEmpty(unlock) && Services.User.HasUnlock(unlock) && !AppData.Preferences.Has(Key("seen", name));

    public static void MarkSeen(string name) => TryMark("seen", name);

    private static string Key(string what, string name) => $"unlock.{what}.{Services.User.Id}.{name}";

    /// <returns>Whether it was not marked before.</returns>
    private static bool TryMark(string what, string name)
    {
        var key = Key(what, name);
        if (AppData.Preferences.Has(key)) return false;
        AppData.Preferences.Set(key, 1);
        return true;
    }
}
