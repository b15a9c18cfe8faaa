using Vantra;

namespace QVX.Simulation;

/// <summary>Something that a player does outside his game, which mostly begins anew after it.</summary>
/// <param name="Weight">How often it comes, beside the others.</param>
/// <param name="Run">False when he cannot, or plays on.</param>
internal sealed record Turn(string Name, int Weight, Func<Town, Player, bool> Run)
{
    public override string ToString() => Name;
}

internal static class Accounts
{
    /// <summary>The publisher answers at once, the back end after half a minute at the latest.</summary>
    private const double LongestSignIn = 40;

    public static readonly Choice[] Choices = [new("signs in with his account", 1, SignIn), new("leaves his account", 1, SignOut)];

    public static readonly Turn[] Turns =
    [
        new("starts the game again", 6, static (_, _) => true),
        new("goes on at another machine", 3, ChangeDevice),
        new("has lost what his machine remembered", 1, ClearDevice),
        new("finds the memory of his machine damaged", 1, static (_, player) => player.Device.Damage()),
        new("has another time on his clock", 1, SetClock),
        new("has deleted his account", 2, DeleteAccount),
    ];

    private static async Task<bool?> SignIn(Deed action)
    {
        if (Services.SignInPage is null || Services.User.Game.OrvaneAccount.IsVerified) return false;
        var (player, device, user) = (action.Player, action.Player.Device, Services.Server.AuthUser);
        var (started, isRefused) = (Services.Server.Connection.Time.GetTimestamp(), false);
        user.LoginRefused += () => isRefused = true;
        await user.CodeChallengeOrvaneAccount();

        // The account belongs to the game from which he first signed in.
        var (guestProfile, expected, guestProfiles) = (device.Game!, player.AccountGame ?? device.Game, device.Guests);
        player.AccountGame ??= "";
        player.Orphans.Remove(device.Game!);
        (device.Home, device.Guests) = ("", null); // whatever cuts it off, he stays in his games
        var isLoaded = false; // he hears of his account before he is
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
        // A game without its account is led to by nothing but this machine, so he stays in it.
        var nextProfile = player.Orphans.Contains(device.Game!) ? device.Game : guestProfiles?.FirstOrDefault();
        (device.Home, device.Guests) = (nextProfile is null ? null : "", null);
        await Services.Server.AuthUser.LogoutOrvaneAccount();
        player.Expect(device, nextProfile);
        device.Home = device.Game;
        device.Guests = guestProfiles?.Where(guestProfile => guestProfile != device.Game).ToList();
        return true;
    }

    /// <summary>The game that he leaves there still runs, until it hears of this one.</summary>
    private static bool ChangeDevice(Town world, Player player)
    {
        if (world.IsInsideTheGame || player.Device.Guests is null) return false; // both sign in by one id: who leaves his account here does so there, too
        player.ChangeDevice();
        return true;
    }

    private static bool ClearDevice(Town world, Player player)
    {
        player.Device.Forget();
        // A server gives nobody a game without his secret; the game inside knows who played last, and a phone who owns it.
        if (!world.IsInsideTheGame) player.Device.Home = player.Device is { Platform: not null, Home.Length: > 0 } ? "" : null;
        return true;
    }

    private static bool SetClock(Town world, Player player)
    {
        if (world.IsInsideTheGame) return false;
        player.Device.SetClock(player.Device.Ahead == default ? TimeSpan.FromMinutes(world.Luck.Next(-3000, 3000)) : default);
        return true;
    }

    /// <summary>In his browser. His game hears of it with the next start.</summary>
    private static bool DeleteAccount(Town world, Player player)
    {
        if (player.AccountGame is null or "" || player.Device.Home is null or "") return false; // he is just signing in or out
        world.Publisher.Delete(player.Name);
        player.Orphans.Add(player.AccountGame);
        player.AccountGame = null;
        if (world.Luck.Next(2) == 0) return true;
        world.Note($"{player} has deleted his account, and plays on");
        return false;
    }
}
