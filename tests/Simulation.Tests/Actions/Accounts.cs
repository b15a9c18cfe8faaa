using Vantra;

namespace QVX.Simulation;

/// <summary>Something that a player does outside the game, which mostly restarts after it.</summary>
/// <param name="Weight">How often it is picked, relative to the others.</param>
/// <param name="Run">False when it is not possible, or when the game keeps running.</param>
internal sealed record Turn(string Name, int Weight, Func<Town, Player, bool> Run)
{
    public override string ToString() => Name;
}

internal static class Accounts
{
    /// <summary>In seconds. The publisher answers at once, the back end after half a minute at the latest.</summary>
    private const double LongestSignIn = 40;

    public static readonly Choice[] Choices = [new("signs in to an account", 1, SignIn), new("signs out of the account", 1, SignOut)];

    public static readonly Turn[] Turns =
    [
        new("restarts the game", 6, static (_, _) => true),
        new("continues on another device", 3, ChangeDevice),
        new("loses the device's data", 1, ClearDevice),
        new("finds the device's data corrupted", 1, static (_, player) => player.Device.Damage()),
        new("changes the device's clock", 1, SetClock),
        new("deletes the account", 2, DeleteAccount),
    ];

    private static async Task<bool?> SignIn(Deed action)
    {
        if (Services.SignInPage is null || Services.User.Game.OrvaneAccount.IsVerified) return false;
        var (player, device, user) = (action.Player, action.Player.Device, Services.Server.AuthUser);
        var (started, isRefused) = (Services.Server.Connection.Time.GetTimestamp(), false);
        user.LoginRefused += () => isRefused = true;
        await user.CodeChallengeOrvaneAccount();

        // An account belongs to the profile that first signed in to it.
        var (guestProfile, expected, guestProfiles) = (device.Game!, player.AccountGame ?? device.Game, device.Guests);
        player.AccountGame ??= "";
        player.Orphans.Remove(device.Game!);
        (device.Home, device.Guests) = ("", null); // a sign-in that is interrupted may lead to any of the player's profiles
        var isLoaded = false; // the account is known before its profile is loaded
        Services.User.OnInitialized += () => isLoaded = true;
        user.OnDeepLinkAuthUser(player.Name);
        while (!(isLoaded && Services.User.IsReady && Services.User.Game.OrvaneAccount.IsVerified))
        {
            await Frame.Next();
            if (isRefused) return false;
            if (Services.Server.Connection.Time.GetElapsedTime(started).TotalSeconds > LongestSignIn) return null;
        }
        player.Expect(device, expected);
        player.AccountGame = device.Home = device.Game;
        device.Guests = device.Game == guestProfile ? guestProfiles : [guestProfile, .. guestProfiles?.Where(profile => profile != device.Game) ?? []];
        return true;
    }

    private static async Task<bool?> SignOut(Deed action)
    {
        if (!Services.User.Game.OrvaneAccount.IsVerified) return false;
        var (player, device, guestProfiles) = (action.Player, action.Player.Device, action.Player.Device.Guests);
        // A profile whose account was deleted can only be reached from this device, so the player stays in it.
        var nextProfile = player.Orphans.Contains(device.Game!) ? device.Game : guestProfiles?.FirstOrDefault();
        (device.Home, device.Guests) = (nextProfile is null ? null : "", null);
        await Services.Server.AuthUser.LogoutOrvaneAccount();
        player.Expect(device, nextProfile);
        device.Home = device.Game;
        device.Guests = guestProfiles?.Where(guestProfile => guestProfile != device.Game).ToList();
        return true;
    }

    /// <summary>The game on the other device keeps running until it hears of this one.</summary>
    private static bool ChangeDevice(Town world, Player player)
    {
        if (world.IsInsideTheGame || player.Device.Guests is null) return false; // both devices sign in with one id: signing out here would also sign out there
        player.ChangeDevice();
        return true;
    }

    private static bool ClearDevice(Town world, Player player)
    {
        player.Device.Forget();
        // A server returns no profile to a device without its secret. An embedded back end knows who played last, and a phone's platform who owns the profile.
        if (!world.IsInsideTheGame) player.Device.Home = player.Device is { Platform: not null, Home.Length: > 0 } ? "" : null;
        return true;
    }

    private static bool SetClock(Town world, Player player)
    {
        if (world.IsInsideTheGame) return false;
        player.Device.SetClock(player.Device.Ahead == default ? TimeSpan.FromMinutes(world.Luck.Next(-3000, 3000)) : default);
        return true;
    }

    /// <summary>Deletes the account in a browser. The game hears of it at its next start.</summary>
    private static bool DeleteAccount(Town world, Player player)
    {
        if (player.AccountGame is null or "" || player.Device.Home is null or "") return false; // a sign-in or sign-out is in progress
        world.Publisher.Delete(player.Name);
        player.Orphans.Add(player.AccountGame);
        player.AccountGame = null;
        if (world.Luck.Next(2) == 0) return true;
        world.Note($"{player} deletes the account, and keeps playing");
        return false;
    }
}
