namespace YK.Auth.Core;

/// <summary>Knows which user a platform's identity belongs to.</summary>
public interface IUserIdResolver
{
    /// <summary>A new id becomes a user by it.</summary>
    Task<LocalUserId?> Resolve(string userId);

    /// <summary>Null for an identity that is linked to nobody.</summary>
    Task<LocalUserId?> Resolve(UserIdentifier userIdentifier);

    Task<LocalUserId?> AddPlatform(string userId, UserIdentifier userIdentifier);
    Task<LocalUserId?> Forget(UserIdentifier userIdentifier);
}
