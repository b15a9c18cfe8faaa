using YK.Auth.Core;

namespace QVX.BackEnd;

/// <summary>Verifies a player's identity with a sign-in platform.</summary>
public interface IIdentityCheck
{
    bool IsGenuine(UserIdentifier identity);
}
