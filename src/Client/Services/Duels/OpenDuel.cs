using System.Globalization;
using Vantra;

namespace QVX;

/// <summary>Remembers that the player has put money into a duel that is not over. Whoever finds it at the next start was cut off in the middle of it.</summary>
internal static class OpenDuel
{
    private const string Preference = "duel.open";

    /// <summary>What is left of the player's money.</summary>
    private static decimal[] Purse
    {
        get
        {
            var (inventory, items) = (Services.User.Game.Inventory, Services.User.Game.GameBalance.ItemMapping);
            return [inventory.GetAmount(items.SoftCurrencyItem), inventory.GetAmount(items.HardCurrencyItem)];
        }
    }

    /// <summary>His stake is paid.</summary>
    public static void Begin() => Store(string.Join(' ', Purse.Select(static amount => amount.ToString("0", CultureInfo.InvariantCulture))));

    public static void End() => Store("");

    /// <summary>Asked once: nothing has come back, as it does when the back end was cut off, too. What he had raised may have gone as well.</summary>
    public static bool WasLost()
    {
        var purse = AppData.Preferences.GetText(Preference);
        if (purse.Length == 0 || Services.User.GameContext is null) return false;
        End();
        return Purse.Zip(purse.Split(' ')).All(static amount => decimal.TryParse(amount.Second, CultureInfo.InvariantCulture, out var before) && amount.First <= before);
    }

    private static void Store(string purse)
    {
        AppData.Preferences.Set(Preference, purse);
        AppData.Preferences.Flush();
    }
}
