using System.Globalization;
using Vantra;

namespace QVX;

/// <summary>Stores that the player has paid a stake in a duel that is not over. If it is still set at the next start, the game was interrupted.</summary>
internal static class UnfinishedDuel
{
    private const string Preference = "duel.open";

    /// <summary>The player's remaining coins and gems.</summary>
    private static decimal[] Balances
    {
        get
        {
            var (inventory, items) = (Services.User.Game.Inventory, Services.User.Game.GameBalance.ItemMapping);
            return [inventory.GetAmount(items.SoftCurrencyItem), inventory.GetAmount(items.HardCurrencyItem)];
        }
    }

    /// <summary>Call after the stake was paid.</summary>
    public static void Begin() => Store(string.Join(' ', Balances.Select(static amount => amount.ToString("0", CultureInfo.InvariantCulture))));

    public static void End() => Store("");

    /// <summary>
    /// Whether the player has lost the stake of an interrupted duel, and maybe raises. False if it was refunded, as it is when the back
    /// end was interrupted, too. Clears the marker, so a second call returns false.
    /// </summary>
    public static bool WasStakeLost()
    {
        var balances = AppData.Preferences.GetText(Preference);
        if (balances.Length == 0 || Services.User.GameContext is null) return false;
        End();
        return Balances.Zip(balances.Split(' ')).All(static amount => decimal.TryParse(amount.Second, CultureInfo.InvariantCulture, out var before) && amount.First <= before);
    }

    private static void Store(string balances)
    {
        AppData.Preferences.Set(Preference, balances);
        AppData.Preferences.Flush();
    }
}
