using Vantra;

namespace QVX.Render;

/// <summary>Settings that are chosen at startup by the power of the machine. A quality level that the player has selected is kept.</summary>
public sealed class GPUQualitySettings
{
    /// <summary>Side length of the square textures for car paint.</summary>
    public int PaintMapSize { get; private set; }

    /// <summary>Called once, after the injector has created the instance.</summary>
    private void PostConstruct() => PaintMapSize = Device.MemoryMegabytes < 1025 ? 1024 : 2048;

    public void DetectQualitySettings()
    {
        var settings = Quality.Settings;
        Window.FrameRateLimit = settings.FramerateIsLimited ? 30 : 60;
        if (settings.IsQualityLevelSetByPlayer) return;

        var (width, height) = Graphics.ScreenSize;
        var device = new QualityDetection.Device(IsMobile: false, Device.MemoryMegabytes, Device.GraphicsName, Device.GraphicsVendor, width);
        settings.QualityLevel = QualityDetection.Choose(device);
        Log.Debug($"Quality level: {settings.QualityLevel}; Resolution: {width} x {height}");
        Log.Debug($"GraphicsDeviceName: {device.Name.ToLowerInvariant()}; GraphicsDeviceVendor: {device.Vendor.ToLowerInvariant()}");
        Quality.SetPreset(settings.QualityLevelIndex);
    }
}
