using System.Security.Cryptography;
using System.Text;

namespace QVX.BackEnd;

/// <summary>
/// A player signs in with an internal id, which is his secret. The id that others see is made of it, and does not lead back.
/// </summary>
public static class PlayerIds
{
    /// <summary>Null for a text that is no internal id.</summary>
    public static string? FromInternal(string? internalId) => Guid.TryParse(internalId, out var id)
        ? new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"player:{id}")).AsSpan(0, 16)).ToString()
        : null;
}
