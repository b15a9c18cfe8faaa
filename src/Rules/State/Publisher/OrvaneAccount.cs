using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A player's account at the publisher. Immutable: every change of the link creates a new one.</summary>
/// <param name="AnonymousId">The id until the player's address is verified; empty for none.</param>
/// <param name="VerifiedId">Empty until the player's address is verified.</param>
[Record]
public sealed record OrvaneAccount(string? AnonymousId, string? VerifiedId)
{
    /// <summary>The account of a player who is not linked.</summary>
    public static readonly OrvaneAccount Empty = new("", "");

    public string? OrvaneId => IsVerified ? VerifiedId : AnonymousId;

    public bool IsVerified => !string.IsNullOrEmpty(VerifiedId);

    public override string ToString() => $"Orvane account (Anonymous: {AnonymousId}, Verified: {VerifiedId})";
}
