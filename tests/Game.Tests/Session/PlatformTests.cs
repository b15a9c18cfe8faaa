using Vantra;
using YK.Auth.Core;
using YK.Auth.Google;

namespace QVX.Tests.Session;

public class PlatformTests
{
    private readonly TestPlatform _platform = new() { Name = "mika" };

    private static string Player => Services.User.Game.PlayerId;

    [Fact]
    public void APlatformSignsThePlayerInOnANewDevice()
    {
        using var game = TestSession.Empty(_platform);
        game.SignIn();
        var (mika, isAtLogin) = (Player, false);
        Assert.False(Services.Server.AuthUser.CanSignInGooglePlayGames);

        game.Restart();
        game.SignIn();
        Assert.Equal(mika, Player);

        game.Restart(onNewDevice: true);
        Services.Server.AuthUser.GoToLogin = () =>
        {
            isAtLogin = true;
            return Task.CompletedTask;
        };
        game.SignIn();
        Assert.Equal((mika, true), (Player, isAtLogin));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void APlayerWhoDeclinesCanPlayAndSignInLater()
    {
        _platform.Name = null;
        using var game = TestSession.Empty(_platform);
        game.SignIn();
        var anonymous = Player;
        Assert.True(Services.Server.AuthUser.CanSignInGooglePlayGames);

        _platform.Name = "mika";
        game.Run(Services.Server.AuthUser.AddLogin(AuthProviderType.GooglePlayGames));
        Assert.Equal((anonymous, false), (Player, Services.Server.AuthUser.CanSignInGooglePlayGames));
    }

    [Fact]
    public void APlayerWhoDeclinesGoogleAtALaterStartCanPlay()
    {
        using var game = TestSession.Empty(_platform);
        game.SignIn();
        var mika = Player;
        game.Device.Set(nameof(AuthProviderType.Google), "connected");
        Services.Set<IGoogleSignIn>(new RefusedGoogle());
        game.Restart();
        game.SignIn();
        Assert.Equal(mika, Player);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void TheCodeThatProvesAPlayersIdentityIsNeverLogged(bool isAtHand)
    {
        _platform.HasCodeAtHand = isAtHand;
        using var game = TestSession.Empty(_platform);
        var log = new List<string>();
        GameLoop.Logged += message => log.Add(message.Text);
        Log.IsDebugEnabled = true;
        game.SignIn();
        Log.IsDebugEnabled = false;

        Assert.False(Services.Server.AuthUser.CanSignInGooglePlayGames);
        Assert.Contains(log, static line => line.Contains("mika"));
        Assert.DoesNotContain(log, static line => line.Contains(TestPlatform.Proof));
    }

    [Fact]
    public void AFailedSwitchKeepsTheCurrentPlayer()
    {
        using var game = TestSession.Empty(_platform);
        game.SignIn();
        var mika = Player;
        Assert.Throws<InvalidOperationException>(() => game.Run(Services.Server.AuthUser.SwitchAndPlatformResignUser("nobody")));

        game.Restart(onNewDevice: true);
        game.SignIn();
        Assert.Equal(mika, Player);
    }

    private sealed class RefusedGoogle : IGoogleSignIn
    {
        public bool RequestsAuthCode { set { } }

        public void Configure(string webClientId, bool requestsIdToken) { }
        public Task<(string UserId, string AuthCode)> SignIn() => Task.FromException<(string, string)>(new OperationCanceledException());
        public void Disconnect() { }
    }
}
