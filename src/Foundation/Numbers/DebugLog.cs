namespace Vyro.Internal;

/// <summary>Logs messages about the simulation, each with the current tick.</summary>
public static class DebugLog
{
    public const string ColorGreen = "green";
    public const string ColorYellow = "yellow";
    public const string ColorRed = "red";

    /// <summary>The tick being simulated, set by the race before each car's step. While it is 0, only forced messages are logged.</summary>
    public static long Tick { get; set; }

    /// <param name="message">The text of the line.</param>
    /// <param name="force">Write even at tick 0.</param>
    /// <param name="color">For consoles that show colours; the standard output does not.</param>
    public static void Log(string message, bool force = false, string color = ColorGreen)
    {
        if (Tick > 0 || force) QVX.Cloud.Shared.Logger.Log.Info($"{Tick}:{message}");
    }

    public static void Info(string message, bool force = false) => Log(message, force, ColorGreen);
    public static void Warn(string message, bool force = false) => Log(message, force, ColorYellow);
    public static void Error(string message, bool force = false) => Log(message, force, ColorRed);
}
