using System.Buffers;
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.Versioning;
using Microsoft.Win32;
using Vantra;

namespace QVX;

/// <summary>Registers the program with the desktop as the handler of the game's links. macOS reads that from the game's bundle.</summary>
internal static class LinkScheme
{
    private const string EntryName = GameApp.DataFolder + "-links.desktop";

    private static readonly SearchValues<char> Reserved = SearchValues.Create(" \t\n\"'\\><~|&;$*?#()`");

    /// <summary>May take a moment. Changes nothing if the registration is up to date.</summary>
    public static void Register()
    {
        if (Environment.ProcessPath is not { } program || Path.GetFileNameWithoutExtension(program) == "dotnet") return; // the .NET host, not the game
        try
        {
            if (OperatingSystem.IsLinux()) AddToMenu(program);
            else if (OperatingSystem.IsWindows()) AddToRegistry(program);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or System.Security.SecurityException)
        {
            Log.Warning($"The game could not be registered as the program that opens its links: {e.Message}");
        }
    }

    /// <summary>Returns the desktop entry. It uses env because desktops look up the first word as written, and a % in the program's path is doubled.</summary>
    /// <param name="runtime">Folder of .NET, for a game that does not include it; otherwise null.</param>
    internal static string GetEntry(string program, string? runtime) => $"""
        [Desktop Entry]
        Type=Application
        Name={GameApp.Title}
        Exec=env {(runtime is null ? "" : $"{Quote($"DOTNET_ROOT={runtime}")} ")}{Quote(program)} %u
        NoDisplay=true
        MimeType=x-scheme-handler/{DeepLinkData.Scheme};

        """;

    [SupportedOSPlatform("linux")]
    private static void AddToMenu(string program)
    {
        var menu = Directory.CreateDirectory(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "applications"));
        var (path, entry) = (Path.Combine(menu.FullName, EntryName), GetEntry(program, Environment.GetEnvironmentVariable("DOTNET_ROOT")));
        if (File.Exists(path) && File.ReadAllText(path) == entry) return;
        File.WriteAllText(path, entry);
        Run("update-desktop-database", menu.FullName);
        Run("xdg-mime", "default", EntryName, $"x-scheme-handler/{DeepLinkData.Scheme}");
    }

    [SupportedOSPlatform("windows")]
    private static void AddToRegistry(string program)
    {
        using var scheme = Registry.CurrentUser.CreateSubKey($@"Software\Classes\{DeepLinkData.Scheme}");
        using var command = scheme.CreateSubKey(@"shell\open\command");
        scheme.SetValue("", $"URL:{GameApp.Title}");
        scheme.SetValue("URL Protocol", "");
        command.SetValue("", $"\"{program}\" \"%1\"");
    }

    /// <summary>Quotes an argument only if necessary: the simplest desktops treat quotes as part of the name.</summary>
    private static string Quote(string argument)
    {
        if (!argument.AsSpan().ContainsAny(Reserved)) return argument.Replace("%", "%%");
        // Desktop entries need every backslash doubled once more.
        foreach (var sign in (string[])["\\", "\"", "`", "$"]) argument = argument.Replace(sign, "\\" + sign);
        return $"\"{argument.Replace("\\", @"\\").Replace("%", "%%")}\"";
    }

    private static void Run(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true });
            process?.WaitForExit(TimeSpan.FromSeconds(10));
        }
        catch (Win32Exception) { } // this desktop lacks it, and may read the entry all the same
    }
}
