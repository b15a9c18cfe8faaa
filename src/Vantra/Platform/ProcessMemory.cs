using System.Runtime.InteropServices;

namespace Vantra;

/// <summary>
/// Keeps freed memory in the process. A software renderer allocates and frees whole pictures in each frame. The C library would
/// return that memory to the system and fetch it again, page by page, which can cost more than the drawing.
/// </summary>
internal static class ProcessMemory
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3; // malloc.h
    private const int Megabyte = 1 << 20;

    public static void RetainFreedMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MapThreshold, 32 * Megabyte);
            _ = SetOption(TrimThreshold, 512 * Megabyte);
            _ = SetOption(TopPad, 16 * Megabyte);
        }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException)
        {
            Log.Warning($"The C library does not support these memory options: {e.Message}");
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
