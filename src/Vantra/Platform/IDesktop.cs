namespace Vantra;

/// <summary>What the game asks of the desktop round its window.</summary>
internal interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>The window fills the screen, without a frame.</summary>
    bool IsFullScreen { get; set; }

    /// <summary>The arrow of the mouse over the window.</summary>
    bool ShowsPointer { get; set; }

    /// <summary>An address that was checked.</summary>
    bool Open(Uri address);

    /// <summary>Brings the window to the front.</summary>
    void Raise();

    /// <summary>Lets the keyboard and input methods write; their windows keep clear of the area.</summary>
    void BeginText(Area area);
    void EndText();

    /// <summary>Shakes all gamepads.</summary>
    void Rumble(float strength, float seconds);

    /// <summary>False when the desktop has no service for it.</summary>
    bool Notify(string title, string text);
}

/// <summary>Without a window the clipboard belongs to the game alone, and nothing is opened.</summary>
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
