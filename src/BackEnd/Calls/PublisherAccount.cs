using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

/// <summary>Brings the player's account up to what the publisher knows.</summary>
internal sealed class AnswerSyncOrvaneAccount : IAnswer<PlayerRequest, SyncOrvaneAccountCall, OrvaneAccount>
{
    public OrvaneAccount Answer(PlayerRequest request, SyncOrvaneAccountCall call)
    {
        var known = request.Game.OrvaneAccount;
        if (request.Core.Setup.Publisher is not { } publisher || known == OrvaneAccount.Empty) return known;

        var (account, state) = publisher.Fetch(known);
        // His own name may still be the number: older games knew the account and left it at that.
        if (account != known || account.IsVerified && (state.Name != request.Game.OrvanePlayerState.Name || state.Name != request.Game.PlayerState.Name)) request.Take(account, state);
        return account;
    }
}

internal static class PublisherAccount
{
    /// <summary>Friends know each other by the names of their accounts, not by the number that a new player is called.</summary>
    public static void Take(this PlayerRequest request, OrvaneAccount account, OrvanePlayerState state)
    {
        request.Run(new PlayerState.UpdateOrvaneAccountCommand(account, state));
        if (!account.IsVerified) return;
        request.Run(new AdminChangeUserNameCommand(state.Name, nameof(PublisherAccount)));
        Cards.Update(request);
    }
}

internal sealed class AnswerCodeChallengeOrvaneAccount : IAnswer<PlayerRequest, CodeChallengeOrvaneAccountCall, CodeChallengeOrvaneAccountCallResult>
{
    public CodeChallengeOrvaneAccountCallResult Answer(PlayerRequest request, CodeChallengeOrvaneAccountCall call)
    {
        if (request.Core.Setup.Publisher is null) return new("");
        var (challenge, verifier) = OrvaneIdentityAuth.GeneratePKCE();
        request.Core.CodeVerifiers[request.PlayerId] = verifier;
        return new(challenge);
    }
}

internal sealed class AnswerVerifyCodeAuthOrvaneAccount : IAnswer<PlayerRequest, VerifyCodeAuthOrvaneAccountCall, VerifyCodeAuthOrvaneAccountCallResult>
{
    public VerifyCodeAuthOrvaneAccountCallResult Answer(PlayerRequest request, VerifyCodeAuthOrvaneAccountCall call)
    {
        // The secret is good for one try.
        if (!request.Core.CodeVerifiers.TryRemove(request.PlayerId, out var verifier) || request.Core.Setup.Publisher?.SignIn(call.AuthCode ?? "", verifier) is not var (account, state))
            return new() { Account = request.Game.OrvaneAccount, InternalUserId = "" };

        var other = FindOther(request, account);
        if (other is null) request.Take(account, state);
        return new() { Success = true, Account = account, InternalUserId = other ?? "" };
    }

    /// <summary>An account belongs to the game that it was first signed in to from, and brings every other device to it.</summary>
    /// <returns>The internal id of another player whose account it is.</returns>
    private static string? FindOther(PlayerRequest request, OrvaneAccount account)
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

internal sealed class AnswerVerifyOrvaneAccount : IAnswer<PlayerRequest, VerifyOrvaneAccountCall, VerifyOrvaneAccountCallResult>
{
    public VerifyOrvaneAccountCallResult Answer(PlayerRequest request, VerifyOrvaneAccountCall call) =>
        new(request.Core.Setup.Publisher?.Verify(request.Game.OrvaneAccount, call.Email ?? "") ?? "There is no connection to the publisher.");
}

/// <summary>
/// The game stays with the account. An empty id lets the device go on with the guest who played there before, whom it knows alone, or
/// with a new one.
/// </summary>
internal sealed class AnswerLogoutOrvaneAccount : IAnswer<PlayerRequest, LogoutOrvaneAccountCall, LogoutOrvaneAccountCallResult>
{
    public LogoutOrvaneAccountCallResult Answer(PlayerRequest request, LogoutOrvaneAccountCall call)
    {
        var (core, account) = (request.Core, request.Game.OrvaneAccount);
        var game = account.IsVerified ? core.City.Read(city => city.Accounts.GetValueOrDefault(account.VerifiedId!)) : null;
        var leadsBack = game is not null && core.FindPlayerId(game.User) == request.PlayerId && core.Setup.Publisher?.Fetch(account).Account.IsVerified == true;
        if (leadsBack) return new() { InternalUserId = "" };

        // The account was deleted, or is another game's: the player keeps this one, without it.
        if (account != OrvaneAccount.Empty)
            request.Run(new PlayerState.UpdateOrvaneAccountCommand(OrvaneAccount.Empty, new OrvanePlayerState { IsDummy = true }));
        return new() { InternalUserId = core.Clients.GetInternalId(request.Context.Client, request.PlayerId) };
    }
}
