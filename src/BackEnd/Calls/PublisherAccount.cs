using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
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
        if (account != known) request.Run(new PlayerState.UpdateOrvaneAccountCommand(account, state));
        return account;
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

        request.Run(new PlayerState.UpdateOrvaneAccountCommand(account, state));
        return new() { Success = true, Account = account, InternalUserId = "" };
    }
}

internal sealed class AnswerVerifyOrvaneAccount : IAnswer<PlayerRequest, VerifyOrvaneAccountCall, VerifyOrvaneAccountCallResult>
{
    public VerifyOrvaneAccountCallResult Answer(PlayerRequest request, VerifyOrvaneAccountCall call) =>
        new(request.Core.Setup.Publisher?.Verify(request.Game.OrvaneAccount, call.Email ?? "") ?? "There is no connection to the publisher.");
}

/// <summary>The player goes on as himself: an empty id would begin a new one.</summary>
internal sealed class AnswerLogoutOrvaneAccount : IAnswer<PlayerRequest, LogoutOrvaneAccountCall, LogoutOrvaneAccountCallResult>
{
    public LogoutOrvaneAccountCallResult Answer(PlayerRequest request, LogoutOrvaneAccountCall call)
    {
        if (request.Game.OrvaneAccount != OrvaneAccount.Empty)
            request.Run(new PlayerState.UpdateOrvaneAccountCommand(OrvaneAccount.Empty, new OrvanePlayerState { IsDummy = true }));
        return new() { InternalUserId = request.Core.Clients.GetInternalId(request.Context.Client, request.PlayerId) };
    }
}
