using System.Text.RegularExpressions;

namespace QVX;

/// <summary>Removes files, addresses and names from error messages before they leave the machine.</summary>
internal static partial class PersonalData
{
    public static string Remove(string text) => Names().Where(name => name is { Length: > 2 })
        .Aggregate(PathOfAddress().Replace(text, "$1/…"), (cleaned, name) => cleaned.Replace(name!, "…", StringComparison.OrdinalIgnoreCase));

    private static IEnumerable<string?> Names() =>
    [
        Environment.GetFolderPath(Environment.SpecialFolder.UserProfile),
        Environment.UserName,
        Environment.MachineName,
        Services.User.Name,
        Services.Server.AuthUser.InternalUserId, // a secret that signs the player in
    ];

    /// <summary>Matches the path of a URL, because signed URLs give access to their target.</summary>
    [GeneratedRegex(@"\b(https?://[^/\s""'?]+)[^\s""']*")]
    private static partial Regex PathOfAddress();
}
