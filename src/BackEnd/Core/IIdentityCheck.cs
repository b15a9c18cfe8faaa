using YK.Auth.Core;

namespace QVX.BackEnd;

/// <summary>Asks a sign-in platform whether a player is who he says.</summary>
public interface IIdentityCheck
{
    bool IsGenuine(UserIdentifier identity);
}
