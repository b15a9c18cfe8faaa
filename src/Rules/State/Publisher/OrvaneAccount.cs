using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A player's account at the publisher. A value: a change of the link is a new one.</summary>
/// <param name="AnonymousId">Given before the player's address is verified; empty for none.</param>
/// <param name="VerifiedId">Empty until then.</param>
[Record]
public sealed record OrvaneAccount(string? AnonymousId, string? VerifiedId)
{
    /// <summary>Not linked.</summary>
    public static readonly OrvaneAccount Empty = new("", "");

    public string? OrvaneId => IsVerified ? VerifiedId : AnonymousId;

    public bool IsVerified => !string.IsNullOrEmpty(VerifiedId);

    public override string ToString() => $"Orvane account (Anonymous: {AnonymousId}, Verified: {VerifiedId})";
}
