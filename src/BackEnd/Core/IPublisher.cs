using QVX.Cloud.Shared.Data;

namespace QVX.BackEnd;

/// <summary>Gives access to the publisher's accounts. Ids and codes are the player's secrets.</summary>
public interface IPublisher
{
    /// <summary>Returns the current state of a player's account.</summary>
    (OrvaneAccount Account, OrvanePlayerState State) Fetch(OrvaneAccount account);

    /// <summary>Exchanges a code for an account; null when it is not valid.</summary>
    (OrvaneAccount Account, OrvanePlayerState State)? SignIn(string authCode, string codeVerifier);

    /// <returns>An error message for the player; empty on success.</returns>
    string Verify(OrvaneAccount account, string email);

    /// <summary>Issues a token for something that the player has bought.</summary>
    /// <param name="externalId">The game's own id of the thing.</param>
    /// <returns>The serial number among tokens of the same item, from 1.</returns>
    int Issue(OrvaneAccount owner, string externalId);
}
