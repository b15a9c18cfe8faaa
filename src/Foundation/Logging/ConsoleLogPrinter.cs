using System.Globalization;
using System.Text.RegularExpressions;

namespace QVX.Cloud.Shared.Logger;

/// <summary>One line a message on the standard output, for servers, tools and tests.</summary>
/// <param name="isQuiet">Errors alone.</param>
public sealed partial class ConsoleLogPrinter(bool isQuiet = false) : ILogPrinter
{
    public void Info(string module, string message, object? context)
    {
        if (!isQuiet) Write($"{Now}: [{module}] {message}");
    }

    public void Error(Exception exception, object? context) => Write(Now + exception.Message);

    /// <summary>Colours are for the game's own console.</summary>
    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTags { get; }

    private static string Now => DateTime.Now.ToString("G", CultureInfo.CurrentCulture);

    /// <summary>Further lines of a text are moved in: names that players send may hold line breaks, and would forge messages.</summary>
    private static void Write(string line)
    {
        try
        {
            Console.WriteLine(ColorTags.Replace(line, "").ReplaceLineEndings($"{Environment.NewLine}  "));
        }
        catch (IOException)
        {
            // The output was closed, as when a pipe's reader has gone; the game does not stop for that.
        }
    }
}
