using System.Text;
using SDL;
using static SDL.SDL3;

namespace Vantra;

/// <summary>The desktop's clipboard for text; a game without a window has one of its own.</summary>
public static unsafe class Clipboard
{
    private static bool HasDesktop => SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0;

    public static string Text
    {
        get => (HasDesktop ? SDL_GetClipboardText() : GameLoop.Current.Part<OwnText>().Value) ?? "";
        set
        {
            GameLoop.Current.Part<OwnText>().Value = value;
            if (!HasDesktop) return;
            fixed (byte* text = Encoding.UTF8.GetBytes(value + '\0')) SDL_SetClipboardText(text);
        }
    }

    private sealed class OwnText
    {
        public string? Value;
    }
}
