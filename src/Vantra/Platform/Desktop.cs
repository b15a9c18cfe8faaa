namespace Vantra;

/// <summary>Services of the desktop around the window.</summary>
public static class Desktop
{
    /// <summary>Text that other programs copied, or that the game copies for them; empty when there is none.</summary>
    public static string Clipboard
    {
        get => Platform.Clipboard;
        set => Platform.Clipboard = value;
    }

    /// <summary>Shows an address in the system's browser. Only web addresses are opened: others could start programs.</summary>
    /// <returns>Whether a browser took it.</returns>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp))
            return Platform.Open(uri);
        Log.Error($"\"{address}\" is not a web address, so it was not opened.");
        return false;
    }

    /// <summary>Whether the mouse pointer is visible over the window. It is hidden while the player uses keys or a gamepad.</summary>
    public static bool ShowsPointer => Platform.ShowsPointer;

    /// <summary>Reports typed characters as <see cref="InputKind.Text"/> until <see cref="EndText"/>.</summary>
    /// <param name="area">Where the text is written, in pixels of the window: an input method opens beside it.</param>
    public static void BeginText(Area area) => Platform.BeginText(area);
    public static void EndText() => Platform.EndText();

    /// <summary>Shakes the gamepads; without one nothing happens.</summary>
    /// <param name="strength">0 to 1.</param>
    public static void Rumble(float strength, float seconds) => Platform.Rumble(strength, seconds);

    /// <summary>Shows a notification on the desktop, or logs it where the desktop has none.</summary>
    public static void Notify(string title, string text)
    {
        if (!Platform.Notify(title, text)) Log.Info($"{title}: {text}");
    }

    private static IDesktop Platform => GameLoop.Current.Desktop;
}
