using Vantra;

namespace QVX.Simulation;

/// <summary>Something that a player does outside the game, which mostly restarts after it.</summary>
/// <param name="Weight">How often it is picked, relative to the others.</param>
/// <param name="Run">False when it is not possible, or when the game keeps running.</param>
internal sealed record Turn(string Name, int Weight, Func<SimulatedWorld, Player, bool> Run)
{
    public override string ToString() => Name;
}

internal static class Accounts
{
    /// <summary>In seconds. The publisher answers at once, the back end after half a minute at the latest.</summary>
    private const double LongestSignIn = 40;

    public static readonly ActionType[] Actions = [new("signs in to an account", 1, SignIn), new("signs out of the account", 1, SignOut)];

    public static readonly Turn[] Turns =
    [
        new("restarts the game", 6, static (_, _) => true),
        new("continues on another device", 3, ChangeDevice),
        new("loses the device's data", 1, ClearDevice),
        new("finds the device's data corrupted", 1, static (_, player) => player.Device.Damage()),
        new("changes the device's clock", 1, SetClock),
        new("deletes the account", 2, DeleteAccount),
    ];

    private static async Task<bool?> SignIn(PlayerAction action)
    {
        if (Services.SignInPage is null || Services.User.Game.OrvaneAccount.IsVerified) return false;
        var (player, device, user) = (action.Player, action.Player.Device, Services.Server.AuthUser);
        var (started, isRefused) = (Services.Server.Connection.Time.GetTimestamp(), false);
        user.LoginRefused += () => isRefused = true;
        await user.CodeChallengeOrvaneAccount();

        // An account belongs to the profile that first signed in to it.
        var (guestProfile, expected, guestProfiles) = (device.Game!, player.AccountGame ?? device.Game, device.GuestProfiles);
        player.AccountGame ??= "";
        player.ProfilesWithoutAccount.Remove(device.Game!);
        (device.ExpectedProfile, device.GuestProfiles) = ("", null); // a sign-in that is interrupted may lead to any of the player's profiles
        var isLoaded = false; // the account is known before its profile is loaded
        Services.User.OnInitialized += () => isLoaded = true;
        user.OnDeepLinkAuthUser(player.Name);
        while (!(isLoaded && Services.User.IsReady && Services.User.Game.OrvaneAccount.IsVerified))
        {
            await Frame.Next();
            if (isRefused) return false;
            if (Services.Server.Connection.Time.GetElapsedTime(started).TotalSeconds > LongestSignIn) return null;
        }
        player.CheckProfile(device, expected);
        player.AccountGame = device.ExpectedProfile = device.Game;
        device.GuestProfiles = device.Game == guestProfile ? guestProfiles : [guestProfile, .. guestProfiles?.Where(profile => profile != device.Game) ?? []];
        return true;
    }

    private static async Task<bool?> SignOut(PlayerAction action)
    {
        if (!Services.User.Game.OrvaneAccount.IsVerified) return false;
        var (player, device, guestProfiles) = (action.Player, action.Player.Device, action.Player.Device.GuestProfiles);
        // A profile whose account was deleted can only be reached from this device, so the player stays in it.
        var nextProfile = player.ProfilesWithoutAccount.Contains(device.Game!) ? device.Game : guestProfiles?.FirstOrDefault();
        (device.ExpectedProfile, device.GuestProfiles) = (nextProfile is null ? null : "", null);
        await Services.Server.AuthUser.LogoutOrvaneAccount();
        player.CheckProfile(device, nextProfile);
        device.ExpectedProfile = device.Game;
        device.GuestProfiles = guestProfiles?.Where(guestProfile => guestProfile != device.Game).ToList();
        return true;
    }

    /// <summary>The game on the other device keeps running until it hears of this one.</summary>
    private static bool ChangeDevice(SimulatedWorld world, Player player)
    {
        if (world.IsBackEndEmbedded || player.Device.GuestProfiles is null) return false; // both devices sign in with one id: signing out here would also sign out there
        player.ChangeDevice();
        return true;
    }

    private static bool ClearDevice(SimulatedWorld world, Player player)
    {
        player.Device.Forget();
        // A server returns no profile to a device without its secret. An embedded back end knows who played last, and a phone's platform who owns the profile.
        if (!world.IsBackEndEmbedded) player.Device.ExpectedProfile = player.Device is { Platform: not null, ExpectedProfile.Length: > 0 } ? "" : null;
        return true;
    }

    private static bool SetClock(SimulatedWorld world, Player player)
    {
        if (world.IsBackEndEmbedded) return false;
        player.Device.SetClock(player.Device.ClockOffset == default ? TimeSpan.FromMinutes(world.Random.Next(-3000, 3000)) : default);
        return true;
    }

    /// <summary>Deletes the account in a browser. The game hears of it at its next start.</summary>
    private static bool DeleteAccount(SimulatedWorld world, Player player)
    {
        if (player.AccountGame is null or "" || player.Device.ExpectedProfile is null or "") return false; // a sign-in or sign-out is in progress
        world.Publisher.Delete(player.Name);
        player.ProfilesWithoutAccount.Add(player.AccountGame);
        player.AccountGame = null;
        if (world.Random.Next(2) == 0) return true;
        world.Log($"{player} deletes the account, and keeps playing");
        return false;
    }
}
