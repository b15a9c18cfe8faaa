namespace Vantra;

/// <summary>The desktop functions that the game uses.</summary>
internal interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>Whether the window fills the screen, without a border.</summary>
    bool IsFullScreen { get; set; }

    /// <summary>Whether the mouse pointer is visible over the window.</summary>
    bool ShowsPointer { get; set; }

    /// <summary>Opens an address that was checked already.</summary>
    bool Open(Uri address);

    /// <summary>Brings the window to the front.</summary>
    void Raise();

    /// <summary>Starts text input from the keyboard and from input methods, whose windows keep clear of the area.</summary>
    void BeginText(Area area);
    void EndText();

    /// <summary>Shakes all gamepads.</summary>
    void Rumble(float strength, float seconds);

    /// <summary>Shows a notification. Returns false when the desktop has no service for it.</summary>
    bool Notify(string title, string text);
}

/// <summary>The desktop of a game without a window: the clipboard belongs to the game alone, and nothing is opened.</summary>
internal sealed class SilentDesktop : IDesktop
{
    public string Clipboard { get; set; } = "";
    public bool IsFullScreen { get; set; }
    public bool ShowsPointer { get; set; } = true;
    public bool Open(Uri address) => false;
    public void Raise() { }
    public void BeginText(Area area) { }
    public void EndText() { }
    public void Rumble(float strength, float seconds) { }
    public bool Notify(string title, string text) => false;
}
