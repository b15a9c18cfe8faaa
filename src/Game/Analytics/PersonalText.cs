using System.Text.RegularExpressions;

namespace QVX;

/// <summary>Messages of errors name files, addresses and players. What leaves the machine does not.</summary>
internal static partial class PersonalText
{
    public static string Remove(string text) => Names().Where(name => name is { Length: > 2 })
        .Aggregate(PathOfAddress().Replace(text, "$1/…"), (cleaned, name) => cleaned.Replace(name!, "…", StringComparison.OrdinalIgnoreCase));

    private static IEnumerable<string?> Names() =>
    [
        Environment.GetFolderPath(Environment.SpecialFolder.UserProfile),
        Environment.UserName,
        Environment.MachineName,
        Services.User.Name,
        Services.Server.AuthUser.InternalUserId, // signs him in
    ];

    /// <summary>Signed addresses open what they lead to.</summary>
    [GeneratedRegex(@"\b(https?://[^/\s""'?]+)[^\s""']*")]
    private static partial Regex PathOfAddress();
}
