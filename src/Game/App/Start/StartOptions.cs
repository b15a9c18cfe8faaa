namespace QVX;

/// <param name="DataFolder">Name of the folder among the user's application data.</param>
/// <param name="IsDebugged">With log and cheats at hand.</param>
/// <param name="Link">What the desktop opens the game with; empty for a usual start. It may hold a secret.</param>
internal sealed record StartOptions(string DataFolder, string Scene, bool IsDebugged = false, string Link = "")
{
    public static bool IsLink(string text) => text.StartsWith($"{DeepLinkData.Scheme}:", StringComparison.OrdinalIgnoreCase);

    /// <returns>Null, and the reason on the console, for arguments that nobody understands.</returns>
    public static StartOptions? Read(string[] arguments, string firstScene)
    {
        var options = new StartOptions(GameApp.DataFolder, firstScene);
        // Web pages make links: one that comes with other arguments brings none of them in.
        if (Array.Find(arguments, IsLink) is { } link)
        {
            if (LinkPost.Carries(link)) return options with { Link = link };
            Console.Error.WriteLine("The link is too long for one of the game.");
            return null;
        }
        for (var i = 0; i < arguments.Length; i++)
        {
            if (arguments[i] == "--debug")
            {
                options = options with { IsDebugged = true };
            }
            else if (arguments[i] != "--profile")
            {
                options = options with { Scene = arguments[i] };
            }
            else if (arguments.ElementAtOrDefault(++i) is { Length: > 0 and <= 40 } name && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-'))
            {
                options = options with { DataFolder = $"{GameApp.DataFolder}-{name}" };
            }
            else
            {
                Console.Error.WriteLine("--profile takes a name of letters, digits and hyphens.");
                return null;
            }
        }
        return options;
    }
}
