using System.Globalization;
using System.Text.RegularExpressions;

namespace QVX.Cloud.Shared.Logger;

/// <summary>Writes each message as one line to the standard output, for servers, tools and tests.</summary>
/// <param name="isQuiet">Whether to write errors only.</param>
public sealed partial class ConsoleLogPrinter(bool isQuiet = false) : ILogPrinter
{
    public void Info(string module, string message, object? context)
    {
        if (!isQuiet) Write($"{Now}: [{module}] {message}");
    }

    public void Error(Exception exception, object? context) => Write(Now + exception.Message);

    /// <summary>Colour tags, which only the game's own console interprets.</summary>
    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTags { get; }

    private static string Now => DateTime.Now.ToString("G", CultureInfo.CurrentCulture);

    /// <summary>Indents continuation lines. Otherwise players could forge log messages with line breaks in their names.</summary>
    private static void Write(string line)
    {
        try
        {
            Console.WriteLine(ColorTags.Replace(line, "").ReplaceLineEndings($"{Environment.NewLine}  "));
        }
        catch (IOException)
        {
            // The output was closed, for example because the reader of a pipe has exited. The game does not stop for that.
        }
    }
}
