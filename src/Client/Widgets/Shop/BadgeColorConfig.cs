using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Background and text colour of a badge.</summary>
public readonly record struct BadgeConfig(Color SpriteColor, Color TextColor);

/// <summary>Colours of the badges on offers.</summary>
public sealed class BadgeColorConfig : EngineObject
{
    public BadgeConfig DiscountConfig { get; } = new(Style.Rival, Style.Ink);
    public BadgeConfig NewCarConfig { get; } = new(Style.Text, Style.Ink);
    public BadgeConfig OutOfStockConfig { get; } = new(Style.QuietText, Style.Ink);
    public BadgeConfig InStockConfig { get; } = new(Style.Good, Style.Ink);
    public BadgeConfig CustomBuildConfig { get; } = new(Style.Wait, Style.Ink);
    public BadgeConfig TuningAtelierConfig { get; } = new(Style.Nitro, Style.Ink);

    [Address("Config/BadgeColorConfig")]
    private static BadgeColorConfig Make() => new();
}
