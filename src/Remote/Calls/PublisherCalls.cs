using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Calls.Orvane;

// Calls and answers with a code or an id to sign in with are not C# records: their text form must not reveal it.

/// <summary>Begins to link a publisher account: asks for the hash of a secret that the back end keeps.</summary>
[Record]
public sealed record CodeChallengeOrvaneAccountCall : ICall<CodeChallengeOrvaneAccountCallResult>;

[Record]
public sealed record CodeChallengeOrvaneAccountCallResult(string? CodeChallenge);

/// <summary>Links the account that the code was given for.</summary>
[Record]
public sealed class VerifyCodeAuthOrvaneAccountCall(string? authCode) : ICall<VerifyCodeAuthOrvaneAccountCallResult>, INonIdempotentCall
{
    public string? AuthCode { get; set; } = authCode;
}

[Record]
public sealed class VerifyCodeAuthOrvaneAccountCallResult
{
    public bool Success { get; set; }
    public OrvaneAccount Account { get; set; } = OrvaneAccount.Empty;

    /// <summary>The user who owns the account; empty if it is the caller.</summary>
    public string? InternalUserId { get; set; }
}

/// <summary>Asks for an e-mail with which the player confirms the address. Each call sends one.</summary>
[Record]
public sealed class VerifyOrvaneAccountCall(string? email) : ICall<VerifyOrvaneAccountCallResult>, INonIdempotentCall
{
    public string? Email { get; set; } = email;
}

/// <param name="ErrorMessage">For the player; empty on success.</param>
[Record]
public sealed record VerifyOrvaneAccountCallResult(string? ErrorMessage);

/// <summary>Asks which account is linked now.</summary>
[Record]
public sealed record SyncOrvaneAccountCall : ICall<OrvaneAccount>;

/// <summary>Unlinks the account.</summary>
[Record]
public sealed record LogoutOrvaneAccountCall : ICall<LogoutOrvaneAccountCallResult>, INonIdempotentCall;

[Record]
public sealed class LogoutOrvaneAccountCallResult
{
    /// <summary>The user to continue as; empty for the guest who played on the device before, or a new player.</summary>
    public string? InternalUserId { get; set; }
}

[Record]
public sealed record GetServerTimeCall : ICall<GetServerTimeCallResult>;

[Record]
public sealed record GetServerTimeCallResult(DateTime ServerTimeUtc);

/// <summary>Asks for the tokens that the player owns.</summary>
[Record]
public sealed record GetPlayerInventoryCall : ICall<GetPlayerInventoryCallResult>;

[Record]
public sealed record GetPlayerInventoryCallResult(List<OrvaneItem>? Items);

/// <summary>Asks for all kinds of tokens.</summary>
[Record]
public sealed record GetOrvaneItemsMetadataCall : ICall<GetOrvaneItemsMetadataCallResult>;

[Record]
public sealed record GetOrvaneItemsMetadataCallResult(List<OrvaneItemSearchResult>? Items);
