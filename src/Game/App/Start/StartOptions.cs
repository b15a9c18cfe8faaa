namespace QVX;

/// <param name="DataFolder">Name of the folder among the user's application data.</param>
/// <param name="IsDebugged">With log and cheats at hand.</param>
internal sealed record StartOptions(string DataFolder, string Scene, bool IsDebugged = false)
{
    /// <returns>Null, and the reason on the console, for arguments that nobody understands.</returns>
    public static StartOptions? Read(string[] arguments, string firstScene)
    {
        var options = new StartOptions(GameApp.DataFolder, firstScene);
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
