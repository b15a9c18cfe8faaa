using System.Security.Cryptography;
using System.Text;

namespace QVX.BackEnd;

/// <summary>
/// Derives the public player id from the internal id, the secret that the player signs in with. It cannot be reversed.
/// </summary>
public static class PlayerIds
{
    /// <summary>Returns null for a text that is no internal id.</summary>
    public static string? FromInternal(string? internalId) => Guid.TryParse(internalId, out var id)
        ? new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"player:{id}")).AsSpan(0, 16)).ToString()
        : null;
}
