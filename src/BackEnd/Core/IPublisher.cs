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
}
