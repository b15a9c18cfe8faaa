using System.Globalization;
using System.Text.RegularExpressions;

namespace QVX.Render;

/// <summary>Chooses a quality level from what a device reports about itself. A number that cannot be read counts as 0.</summary>
public static partial class QualityDetection
{
    public readonly record struct Device(bool IsMobile, int MemoryMegabytes, string Name, string Vendor, int ScreenWidth);

    private static readonly int[] AdrenoByWidth = [330, 418, 420, 430, 506, 508, 509, 510, 512];
    private static readonly int[] AdrenoMedium = [530, 610, 615, 620];
    private static readonly string[] PowerVrHigh = ["gm92", "ge92", "ge94", "gt85"];
    private static readonly string[] PowerVrMedium = ["gt76", "gt78", "gt79", "ge91", "ge90", "g66", "gx66"];

    public static QualityLevel Choose(Device device)
    {
        var (name, vendor) = (device.Name.ToLowerInvariant(), device.Vendor.ToLowerInvariant());
        var byWidth = device.ScreenWidth <= 1920 ? QualityLevel.Medium : QualityLevel.Low;
        if (!device.IsMobile) return IntegratedChip().IsMatch(name) ? QualityLevel.Medium : QualityLevel.High;
        if (device.MemoryMegabytes < 1025) return QualityLevel.Low;
        if (name.Contains("intel")) return ContainsAny(name, "x5", "x7") ? byWidth : QualityLevel.Low;
        if (name.Contains("tegra") || vendor.Contains("nvidia"))
            return ContainsAny(name, "tegra 1", "tegra 2", "tegra 3", "tegra 4") ? QualityLevel.Low : byWidth;
        if (name.Contains("mali") || vendor.Contains("arm")) return ChooseMali(MaliModel().Match(name).Value);
        if (name.Contains("adreno") || vendor.Contains("qualcomm")) return ChooseAdreno(Number(AdrenoModel().Match(name).Value), byWidth);
        if (ContainsAny(name, "sgx", "powervr") || vendor.Contains("imagination"))
            return ChoosePowerVr(name, isWide: device.ScreenWidth > 1920);
        return QualityLevel.Medium;
    }

    private static QualityLevel ChooseMali(string model)
    {
        if (model.StartsWith('t')) return Number(model[1..]) > 830 ? QualityLevel.Medium : QualityLevel.Low;
        if (!model.StartsWith('g')) return QualityLevel.Low;
        return Number(model[1..]) switch { > 70 => QualityLevel.High, 51 or 52 => QualityLevel.Medium, _ => QualityLevel.Low };
    }

    private static QualityLevel ChooseAdreno(int model, QualityLevel byWidth) =>
        AdrenoByWidth.Contains(model) ? byWidth
        : AdrenoMedium.Contains(model) ? QualityLevel.Medium
        : model is 540 or >= 630 ? QualityLevel.High
        : QualityLevel.Low;

    private static QualityLevel ChoosePowerVr(string name, bool isWide)
    {
        var level = ContainsAny(name, PowerVrHigh) ? QualityLevel.High : ContainsAny(name, PowerVrMedium) ? QualityLevel.Medium : QualityLevel.Low;
        return isWide && level > QualityLevel.Low ? level - 1 : level;
    }

    private static bool ContainsAny(string text, params ReadOnlySpan<string> parts)
    {
        foreach (var part in parts)
            if (text.Contains(part)) return true;
        return false;
    }

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// Matches GPUs inside a processor, which share its memory. Separate cards of the same makers have a series: "Arc A770", "Radeon RX
    /// 6600".
    /// </summary>
    [GeneratedRegex(@"intel(?!.*\barc\S* (pro )?[ab]\d)|\bradeon( ?\(tm\))?( rx)?( vega)?( r?\d+m?)? graphics", RegexOptions.CultureInvariant)]
    private static partial Regex IntegratedChip();

    [GeneratedRegex(@"[tg]\d+")]
    private static partial Regex MaliModel();

    [GeneratedRegex(@"\d{3}")]
    private static partial Regex AdrenoModel();
}
