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

    public bool Open(Uri address)
    {
        if (SDL_OpenURL(address.AbsoluteUri)) return true;
        EngineLog.Warning($"No browser opened {address}: {SDL_GetError()}");
        return false;
    }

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
}
