using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Vantra;

namespace QVX.Render;

public enum GpuFamily { GENERIC, ADRENO, TEGRA, MALI, POWERVR }

public enum GpuSeries
{
    Adreno_2xx, Adreno_3xx, Adreno_4xx, Adreno_new,
    Tegra_2, Tegra_3, Tegra_4, Tegra_new,
    Mali_Utgard, Mali_Midgard,
    PowerVR_5, PowerVR_5_XT, PowerVR_6, PowerVR_new,
    Unknown,
}

/// <summary>Identifies the graphics device by its name, for the log. No decision depends on it.</summary>
public sealed partial class GpuInfo
{
    private static readonly Lazy<GpuInfo> Shared = new(() => new(Device.GraphicsName));

    private readonly string _name;

    public GpuInfo(string deviceName)
    {
        _name = deviceName;
        var lower = deviceName.ToLowerInvariant();
        if (deviceName.Contains("Adreno"))
        {
            Family = GpuFamily.ADRENO;
            if (ReadModel(AdrenoPattern()))
                Series = Model switch { < 300 => GpuSeries.Adreno_2xx, < 400 => GpuSeries.Adreno_3xx, < 500 => GpuSeries.Adreno_4xx, _ => GpuSeries.Adreno_new };
        }
        else if (deviceName.Contains("NVIDIA"))
        {
            Family = GpuFamily.TEGRA;
            Model = deviceName == "NVIDIA Tegra" ? 2 : deviceName.Contains("NVIDIA Tegra 3") ? 3 : 4;
            Series = Model switch { 2 => GpuSeries.Tegra_2, 3 => GpuSeries.Tegra_3, _ => GpuSeries.Tegra_4 };
        }
        else if (deviceName.Contains("Mali"))
        {
            Family = GpuFamily.MALI;
            if (ReadModel(MaliPattern())) Series = Model > 450 ? GpuSeries.Mali_Midgard : GpuSeries.Mali_Utgard;
        }
        else if (lower.Contains("powervr"))
        {
            Family = GpuFamily.POWERVR;
            if (lower.Contains("rogue")) Series = GpuSeries.PowerVR_6;
            else if (ReadModel(PowerVrPattern()))
                Series = Model switch { < 543 => GpuSeries.PowerVR_5, > 599 => GpuSeries.PowerVR_6, _ => GpuSeries.PowerVR_5_XT };
        }
    }

    public static GpuInfo Instance => Shared.Value;

    public GpuFamily Family { get; }
    public GpuSeries Series { get; } = GpuSeries.Unknown;
    public int Model { get; private set; } = -1;
    public int Mpcount => 1;
    public bool Tiled => Family is GpuFamily.ADRENO or GpuFamily.MALI or GpuFamily.POWERVR;

    // Rendering uses OpenGL everywhere, so no texture is upside down.
    public static bool IsVulkanApi => false;
    public static bool IsMetalApi => false;
    public static bool IsDX11Api => false;
    public static bool IsOpenGlCoords => !IsVulkanApi && !IsMetalApi && !IsDX11Api;

    /// <summary>Returns the transform from 0 to 1 to clip space: scale (X, Y) and offset (Z, W).</summary>
    public static Vector4 GetTexScaleOffset(bool isRenderToBackbuffer) =>
        IsOpenGlCoords || isRenderToBackbuffer ? new(2, 2, -1, -1) : new(2, -2, -1, 1);

    public void LogGpuInfo()
    {
        Log.Debug($"GL_RENDERER: {_name}");
        Log.Debug($"Gpu family:  {Family}\nGpu series:  {Series}\nGpu model:   {Model}\nGpu mpcount: {Mpcount}");
    }

    private bool ReadModel(Regex words)
    {
        if (!int.TryParse(words.Replace(_name, ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var model)) return false;
        Model = model;
        return true;
    }

    [GeneratedRegex(@"Adreno\s*(\(TM\))?\s*", RegexOptions.IgnoreCase)]
    private static partial Regex AdrenoPattern();

    [GeneratedRegex(@"Mali-T?|MP\d*")]
    private static partial Regex MaliPattern();

    [GeneratedRegex(@"PowerVR\s*|SGX\s*|\s*MP\d*", RegexOptions.IgnoreCase)]
    private static partial Regex PowerVrPattern();
}
