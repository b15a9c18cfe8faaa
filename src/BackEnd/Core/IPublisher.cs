using QVX.Cloud.Shared.Data;

namespace QVX.BackEnd;

/// <summary>The publisher's accounts. Ids and codes are secrets of the player who asks.</summary>
public interface IPublisher
{
    /// <summary>The account of the player now.</summary>
    (OrvaneAccount Account, OrvanePlayerState State) Fetch(OrvaneAccount account);

    /// <summary>Exchanges a code for an account; null when it is not valid.</summary>
    (OrvaneAccount Account, OrvanePlayerState State)? SignIn(string authCode, string codeVerifier);

    /// <returns>Empty, or what to tell the player.</returns>
    string Verify(OrvaneAccount account, string email);

    /// <summary>Makes a token of something that the player has bought.</summary>
    /// <param name="externalId">The game's own id of the thing.</param>
    /// <returns>Its number among those of the same thing, from 1.</returns>
    int Issue(OrvaneAccount owner, string externalId);
}
