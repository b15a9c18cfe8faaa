namespace QVX;

/// <param name="DataFolder">Name of the folder among the user's application data.</param>
/// <param name="IsDebugged">Whether the log and the cheats are available.</param>
/// <param name="Link">The link that the game was opened with; empty for a normal start. It may contain a secret.</param>
internal sealed record StartOptions(string DataFolder, string Scene, bool IsDebugged = false, string Link = "")
{
    public static bool IsLink(string text) => text.StartsWith($"{DeepLinkData.Scheme}:", StringComparison.OrdinalIgnoreCase);

    /// <returns>Null for invalid arguments; the reason is written to the console.</returns>
    public static StartOptions? Read(string[] arguments, string firstScene)
    {
        var options = new StartOptions(GameApp.DataFolder, firstScene);
        // Web pages can create links, so all other arguments beside a link are ignored.
        if (Array.Find(arguments, IsLink) is { } link)
        {
            if (LinkForwarder.CanForward(link)) return options with { Link = link };
            Console.Error.WriteLine("The link is too long.");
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
                Console.Error.WriteLine("--profile needs a name of up to 40 letters, digits and hyphens.");
                return null;
            }
        }
        return options;
    }
}
