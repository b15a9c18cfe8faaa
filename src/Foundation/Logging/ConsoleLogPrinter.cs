using System.Globalization;

namespace QVX.Cloud.Shared.Logger;

/// <summary>One line a message on the standard output, for servers, tools and tests.</summary>
public sealed class ConsoleLogPrinter : ILogPrinter
{
    public void Info(string module, string message, object? context) => Write($"{Now}: [{module}] {message}");

    public void Error(Exception exception, object? context) => Write(Now + exception.Message);

    private static string Now => DateTime.Now.ToString("G", CultureInfo.CurrentCulture);

    private static void Write(string line)
    {
        try
        {
            Console.WriteLine(line);
        }
        catch (IOException)
        {
            // The output was closed, as when a pipe's reader has gone; the game does not stop for that.
        }
    }
}
