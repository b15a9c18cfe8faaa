using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

/// <summary>Updates the player's account from the publisher.</summary>
internal sealed class SyncOrvaneAccountHandler : ICallHandler<PlayerRequest, SyncOrvaneAccountCall, OrvaneAccount>
{
    public OrvaneAccount Handle(PlayerRequest request, SyncOrvaneAccountCall call)
    {
        var known = request.Game.OrvaneAccount;
        if (request.Core.Setup.Publisher is not { } publisher || known == OrvaneAccount.Empty) return known;

        var (account, state) = publisher.Fetch(known);
        // The player may still be called by a number: older versions linked the account without taking over its name.
        if (account != known || account.IsVerified && (state.Name != request.Game.OrvanePlayerState.Name || state.Name != request.Game.PlayerState.Name)) request.Take(account, state);
        return account;
    }
}

internal static class PublisherAccount
{
    /// <summary>Links an account and takes over its name, by which friends know the player. A new player is called by a number.</summary>
    public static void Take(this PlayerRequest request, OrvaneAccount account, OrvanePlayerState state)
    {
        request.Run(new PlayerState.UpdateOrvaneAccountCommand(account, state));
        if (!account.IsVerified) return;
        request.Run(new AdminChangeUserNameCommand(state.Name, nameof(PublisherAccount)));
        PlayerCards.Update(request);
    }
}

internal sealed class CodeChallengeOrvaneAccountHandler : ICallHandler<PlayerRequest, CodeChallengeOrvaneAccountCall, CodeChallengeOrvaneAccountCallResult>
{
    public CodeChallengeOrvaneAccountCallResult Handle(PlayerRequest request, CodeChallengeOrvaneAccountCall call)
    {
        if (request.Core.Setup.Publisher is null) return new("");
        // The same until it is used: a retry that arrives late must not invalidate the page that the player has opened.
        return new(request.Core.SignInCodes.GetOrAdd(request.PlayerId, static _ => OrvaneIdentityAuth.GeneratePKCE()).Challenge);
    }
}

internal sealed class VerifyCodeAuthOrvaneAccountHandler : ICallHandler<PlayerRequest, VerifyCodeAuthOrvaneAccountCall, VerifyCodeAuthOrvaneAccountCallResult>
{
    public VerifyCodeAuthOrvaneAccountCallResult Handle(PlayerRequest request, VerifyCodeAuthOrvaneAccountCall call)
    {
        // A verifier is valid for one attempt.
        if (!request.Core.SignInCodes.TryRemove(request.PlayerId, out var code) || request.Core.Setup.Publisher?.SignIn(call.AuthCode ?? "", code.Verifier) is not var (account, state))
            return new() { Account = request.Game.OrvaneAccount, InternalUserId = "" };

        var other = FindOtherOwner(request, account);
        if (other is null) request.Take(account, state);
        return new() { Success = true, Account = account, InternalUserId = other ?? "" };
    }

    /// <summary>Finds another player who owns the account. It belongs to the first game that signed in to it; other devices switch to that game.</summary>
    /// <returns>That player's internal id; null if there is none.</returns>
    private static string? FindOtherOwner(PlayerRequest request, OrvaneAccount account)
    {
        var (core, user) = (request.Core, request.Core.Clients.GetInternalId(request.Context.Client, request.PlayerId));
        if (!account.IsVerified || user.Length == 0) return null;
        return core.City.Change(city =>
        {
            city.Accounts.TryAdd(account.VerifiedId!, new(user));
            var owner = city.Accounts[account.VerifiedId!].User;
            return core.FindPlayerId(owner) == request.PlayerId ? null : owner;
        });
    }
}

internal sealed class VerifyOrvaneAccountHandler : ICallHandler<PlayerRequest, VerifyOrvaneAccountCall, VerifyOrvaneAccountCallResult>
{
    public VerifyOrvaneAccountCallResult Handle(PlayerRequest request, VerifyOrvaneAccountCall call) =>
        new(request.Core.Setup.Publisher?.Verify(request.Game.OrvaneAccount, call.Email ?? "") ?? "There is no connection to the publisher.");
}

/// <summary>
/// Signs out of an account, which keeps the game. An empty id makes the device continue as the guest who played there before, whom
/// only the device knows, or as a new player.
/// </summary>
internal sealed class LogoutOrvaneAccountHandler : ICallHandler<PlayerRequest, LogoutOrvaneAccountCall, LogoutOrvaneAccountCallResult>
{
    public LogoutOrvaneAccountCallResult Handle(PlayerRequest request, LogoutOrvaneAccountCall call)
    {
        var (core, account) = (request.Core, request.Game.OrvaneAccount);
        var game = account.IsVerified ? core.City.Read(city => city.Accounts.GetValueOrDefault(account.VerifiedId!)) : null;
        var leadsBack = game is not null && core.FindPlayerId(game.User) == request.PlayerId && core.Setup.Publisher?.Fetch(account).Account.IsVerified == true;
        if (leadsBack) return new() { InternalUserId = "" };

        // The account was deleted, or belongs to another game: the player keeps this game, without the account.
        if (account != OrvaneAccount.Empty)
            request.Run(new PlayerState.UpdateOrvaneAccountCommand(OrvaneAccount.Empty, new OrvanePlayerState { IsDummy = true }));
        return new() { InternalUserId = core.Clients.GetInternalId(request.Context.Client, request.PlayerId) };
    }
}
