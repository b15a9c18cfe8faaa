using System.ComponentModel;
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vantra;

internal sealed unsafe class NativeDesktop(NativeWindow window) : IDesktop
{
    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window.Handle) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (!SDL_SetWindowFullscreen(window.Handle, value)) Log.Warning($"Cannot switch between window and full screen: {SDL_GetError()}");
        }
    }

    public bool ShowsPointer
    {
        get => SDL_CursorVisible();
        set
        {
            if (value) SDL_ShowCursor();
            else SDL_HideCursor();
        }
    }

    public bool Open(Uri address)
    {
        if (SDL_OpenURL(address.AbsoluteUri)) return true;
        Log.Warning($"Cannot open {address} in a browser: {SDL_GetError()}");
        return false;
    }

    public void Raise() => SDL_RaiseWindow(window.Handle);

    public void BeginText(Area area)
    {
        var density = window.PixelDensity;
        var place = new SDL_Rect
        {
            x = (int)(area.X / density),
            y = (int)((window.PixelSize.Height - area.Max.Y) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(window.Handle, &place, 0);
        SDL_StartTextInput(window.Handle);
    }

    public void EndText() => SDL_StopTextInput(window.Handle);

    public void Rumble(float strength, float seconds)
    {
        var force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        using var pads = SDL_GetGamepads();
        for (var i = 0; i < pads?.Count; i++) SDL_RumbleGamepad(SDL_GetGamepadFromID(pads[i]), force, force, (uint)(seconds * 1000));
    }

    public bool Notify(string title, string text)
    {
        if (!OperatingSystem.IsLinux()) return false;
        try
        {
            // The texts are separate arguments after the end of the options, so nothing in them is interpreted as an option or a command.
            using var process = Process.Start(new ProcessStartInfo("notify-send") { ArgumentList = { "--", title, text } });
            return process is not null;
        }
        catch (Win32Exception)
        {
            return false; // this desktop lacks it
        }
    }
}
