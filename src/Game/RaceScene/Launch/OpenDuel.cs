using Vantra;

namespace QVX.Race;

/// <summary>Remembers that a duel for stakes is being raced. Whoever finds it at the next start was cut off in the middle of it.</summary>
internal static class OpenDuel
{
    private const string Preference = "duel.open";

    /// <summary>What is left of the player's money once both stakes are paid.</summary>
    private static string Purse
    {
        get
        {
            var (inventory, items) = (Services.User.Game.Inventory, Services.User.Game.GameBalance.ItemMapping);
            return FormattableString.Invariant($"{inventory.GetAmount(items.SoftCurrencyItem):0} {inventory.GetAmount(items.HardCurrencyItem):0}");
        }
    }

    public static void Begin() => Store(Purse);

    public static void End() => Store("");

    /// <summary>Asked once: the stake has not come back, as it does when the back end was cut off, too.</summary>
    public static bool WasLost()
    {
        var purse = AppData.Preferences.GetText(Preference);
        if (purse.Length == 0 || Services.User.GameContext is null) return false;
        End();
        return purse == Purse;
    }

    private static void Store(string purse)
    {
        AppData.Preferences.Set(Preference, purse);
        AppData.Preferences.Flush();
    }
}
