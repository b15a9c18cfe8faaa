namespace YK.Auth.Core;

/// <summary>Finds users by id or by a platform's identity, and links the two.</summary>
public interface IUserIdResolver
{
    /// <summary>Returns the user with an id. Creates one for a new id.</summary>
    Task<LocalUserId?> Resolve(string userId);

    /// <summary>Returns the user to whom an identity is linked; null for none.</summary>
    Task<LocalUserId?> Resolve(UserIdentifier userIdentifier);

    Task<LocalUserId?> AddPlatform(string userId, UserIdentifier userIdentifier);
    Task<LocalUserId?> Forget(UserIdentifier userIdentifier);
}
