using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Utilities;
using QVX.UI;
using Vantra;

namespace QVX.Server;

// The link to an account at the publisher.
public sealed partial class AuthUser
{
    private bool _isChallenged;
    private Task _signOut = Task.CompletedTask;

    /// <summary>Raised when a login in the browser was refused.</summary>
    public event Action? LoginRefused;

    /// <summary>Raised when the connection was lost during a login. The player is told by the error handler, and the account may be linked all the same.</summary>
    public event Action? LoginInterrupted;

    /// <summary>Whether a login in the browser is being completed. The player may still change, which leads to the title page.</summary>
    public bool IsCompletingLogin { get; private set; }

    /// <summary>Requests the linked account, because not every back end sends events about it.</summary>
    public async Task SyncOrvaneAccount()
    {
        if (Services.User.GameContext is null) return;
        var playerId = PlayerId;
        try
        {
            var account = await _server.MethodExecutor.SyncOrvaneAccount(playerId);
            if (Services.User.GameContext is { } game && game.PlayerId == playerId) game.PlayerContext.OrvaneAccount = account;
        }
        catch (LambdaRemoteException e) when (e.IsRefused)
        {
            Log.Debug($"The publisher's account could not be synchronised: {e.Message}"); // not needed to play
        }
    }

    public Task<VerifyOrvaneAccountCallResult> VerifyOrvaneAccount(string email) => _server.MethodExecutor.VerifyOrvaneAccount(PlayerId, email);

    /// <summary>Begins a login in the browser.</summary>
    public async Task<CodeChallengeOrvaneAccountCallResult> CodeChallengeOrvaneAccount()
    {
        _isChallenged = true;
        var result = await _server.MethodExecutor.CodeChallengeOrvaneAccount(PlayerId);
        DeepLinkData.Challenge = result.CodeChallenge;
        return result;
    }

    public Task<VerifyCodeAuthOrvaneAccountCallResult> VerifyCodeAuthOrvaneAccount(string authCode) =>
        _server.MethodExecutor.VerifyCodeAuthOrvaneAccount(PlayerId, authCode);

    /// <summary>
    /// Unlinks the account and continues as the same user without it, as the guest from before, or as a new user. Callers during a
    /// sign-out share it: a second one would find the guest signed in, and leave them for a new user.
    /// </summary>
    public Task LogoutOrvaneAccount() => _signOut.IsCompleted ? _signOut = SignOut() : _signOut;

    private async Task SignOut()
    {
        await SplashScreen.Open();
        Log.Debug($"Orvane logout for: {PlayerId}...");
        string? next;
        try
        {
            next = (await _server.MethodExecutor.LogoutOrvaneAccount(PlayerId)).InternalUserId;
        }
        catch
        {
            Preloader.Close(); // nothing has changed
            throw;
        }
        if (string.IsNullOrEmpty(next)) next = _manager.Guest;
        Log.Debug(next is null ? "Create new anonymous account..." : "Switch after orvane logout");
        Services.Settings.AccountIsSelected = false;
        Services.Settings.Save();
        await SwitchAndPlatformResignUser(next ?? RandomSource.NewId());
    }

    /// <summary>Completes a login in the browser.</summary>
    /// <param name="authCode">The secret code that signs in to the account.</param>
    public async void OnDeepLinkAuthUser(string authCode)
    {
        // Any program can open such a link, so only a requested one counts.
        if (!_isChallenged) return;
        _isChallenged = false;
        Window.Raise(); // the player returns from the browser
        IsCompletingLogin = true;
        var login = await CompleteLogin(authCode).TryExecute();
        IsCompletingLogin = false;
        if (login.Exception is { } error) Log.Error(error);
        if (login.Exception is not (null or LambdaRemoteException { IsRefused: true })) LoginInterrupted?.Invoke();
        else if (!login.Result) LoginRefused?.Invoke();
    }

    /// <returns>False when the publisher refuses the code.</returns>
    private async Task<bool> CompleteLogin(string authCode)
    {
        await Services.User.AwaitUserState(); // the code belongs to a player who may be loading again
        var answer = await VerifyCodeAuthOrvaneAccount(authCode);
        if (!answer.Success)
        {
            Log.Error("Can't verify auth code");
            return false;
        }
        var isOther = !string.IsNullOrWhiteSpace(answer.InternalUserId) && answer.InternalUserId != InternalUserId;
        Log.Debug($"{(isOther ? "Switch after verify" : "Verify")} auth code, account: {answer.Account}");
        if (isOther) await SwitchAndPlatformResignUser(answer.InternalUserId!, keepsGuest: OvAccount is not { IsVerified: true });
        else await ReloadUser();
        return true;
    }
}
