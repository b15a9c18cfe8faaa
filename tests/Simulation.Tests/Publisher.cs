/*
 * Simulates the publisher's account service by computing each account from its owner's name and a
 * count of deletions, so only counters are stored.
 */
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Tests.Session;
using YK.Auth.Core;

namespace QVX.Simulation;

/// <summary>A publisher with an account for every player, whose name signs them in.</summary>
internal sealed class Publisher : IPublisher, IIdentityCheck
{
    private readonly Dictionary<string, int> _deleted = [];
    private readonly Dictionary<string, int> _issued = [];

    public (OrvaneAccount Account, OrvanePlayerState State)? SignIn(string authCode, string codeVerifier) => (Find(authCode), new() { Name = authCode });

    /// <summary>
    /// An id is the owner's name, a space and the deletion count, so names must not contain spaces.
    /// After one deletion "ann 0" no longer equals "ann 1", and the stale account yields the empty
    /// one.
    /// </summary>
    public (OrvaneAccount Account, OrvanePlayerState State) Fetch(OrvaneAccount account) => account.VerifiedId!.Split(' ')[0] is var owner && account == Find(owner)
        ? (account, new() { Name = owner })
        : (OrvaneAccount.Empty, new() { IsDummy = true });

    public string Verify(OrvaneAccount account, string email) => "";

    /// <summary>
    /// Counts per external id, whoever the owner is: first 1, then 2.
    /// </summary>
    public int Issue(OrvaneAccount owner, string externalId) => _issued[externalId] = _issued.GetValueOrDefault(externalId) + 1;

    public bool IsGenuine(UserIdentifier identity) => identity.AuthData == TestPlatform.Proof + identity.Identifier;

    /// <summary>Deletes an account. The next sign-in creates a new one.</summary>
    public void Delete(string owner) => _deleted[owner] = _deleted.GetValueOrDefault(owner) + 1;

    private OrvaneAccount Find(string owner) => new("", $"{owner} {_deleted.GetValueOrDefault(owner)}");
}
