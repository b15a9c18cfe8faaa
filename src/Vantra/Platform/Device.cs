using System.Globalization;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>Information about the machine, for statistics and the choice of quality. Every value has a fallback.</summary>
public static class Device
{
    private const string IdKey = "device id";

    private static readonly Lazy<(string Name, int Megahertz)> Processor = new(ReadProcessor);

    public static string Type => "Desktop";
    public static string Name => Environment.MachineName;
    public static string Model { get; } = FirstLine("/sys/class/dmi/id/product_name") ?? "PC";

    /// <summary>A random id that is stored with the game's data. It reveals nothing about the machine or its owner.</summary>
    public static string Id
    {
        get
        {
            var preferences = AppData.Preferences;
            if (!preferences.Has(IdKey))
            {
                preferences.Set(IdKey, Guid.NewGuid().ToString("N"));
                preferences.Flush();
            }
            return preferences.GetText(IdKey);
        }
    }

    public static string ProcessorName => Processor.Value.Name;
    public static int ProcessorCount => Environment.ProcessorCount;
    public static int ProcessorMegahertz => Processor.Value.Megahertz;
    public static int MemoryMegabytes { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>One word for the family, then the version: "Linux 6.1".</summary>
    public static string System { get; } =
        $"{(OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux")} {Environment.OSVersion.Version}";

    /// <summary>Two letters: "en".</summary>
    public static string Language => CultureInfo.InstalledUICulture.TwoLetterISOLanguageName;

    /// <summary>Whether the desktop's region uses metric units; true where the region is unknown.</summary>
    public static bool IsMetric
    {
        get
        {
            try { return new RegionInfo(GameLoop.Current.DesktopCulture.Name).IsMetric; }
            catch (ArgumentException) { return true; } // a language without a country
        }
    }

    public static string GraphicsName { get; private set; } = "none";
    public static string GraphicsVendor { get; private set; } = "none";

    /// <summary>Whether the processor draws, because there is no graphics card.</summary>
    public static bool DrawsInSoftware =>
        GraphicsName.Contains("llvmpipe") || GraphicsName.Contains("softpipe") || GraphicsName.Contains("SwiftShader");

    /// <summary>"OpenGL" and its version.</summary>
    public static string GraphicsApi { get; private set; } = "none";

    /// <summary>Level of the shader language: 410 for 4.10; 0 without a device.</summary>
    public static int ShaderLevel { get; private set; }

    /// <summary>As reported by the driver, or else a quarter of the main memory.</summary>
    public static int GraphicsMemoryMegabytes { get; private set; } = MemoryMegabytes / 4;

    internal static void Read(GL gl)
    {
        const GLEnum nvidiaTotal = (GLEnum)0x9048, amdFree = (GLEnum)0x87FC;

        GraphicsName = gl.GetStringS(StringName.Renderer);
        GraphicsVendor = gl.GetStringS(StringName.Vendor);
        GraphicsApi = $"OpenGL {gl.GetInteger(GLEnum.MajorVersion)}.{gl.GetInteger(GLEnum.MinorVersion)}";
        var language = gl.GetStringS(StringName.ShadingLanguageVersion).Split(' ')[0];
        ShaderLevel = float.TryParse(language, CultureInfo.InvariantCulture, out var version) ? (int)MathF.Round(version * 100) : 410;

        Span<int> kilobytes = stackalloc int[4];
        if (gl.IsExtensionPresent("GL_NVX_gpu_memory_info")) gl.GetInteger(nvidiaTotal, kilobytes);
        else if (gl.IsExtensionPresent("GL_ATI_meminfo")) gl.GetInteger(amdFree, kilobytes);
        if (kilobytes[0] > 0) GraphicsMemoryMegabytes = kilobytes[0] >> 10;
    }

    private static (string, int) ReadProcessor()
    {
        var (name, megahertz) = (RuntimeInformation.ProcessArchitecture.ToString(), 0);
        try
        {
            foreach (var line in File.ReadLines("/proc/cpuinfo").Take(30))
            {
                var parts = line.Split(':', 2, StringSplitOptions.TrimEntries);
                if (parts[0] == "model name") name = parts[1];
                if (parts[0] == "cpu MHz") megahertz = (int)float.Parse(parts[1], CultureInfo.InvariantCulture);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            // Other systems have no such file; the architecture is a sufficient name there.
        }
        return (name, megahertz);
    }

    private static string? FirstLine(string path)
    {
        try { return File.ReadLines(path).FirstOrDefault() is { Length: > 0 } line ? line.Trim() : null; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }
}
