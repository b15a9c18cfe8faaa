using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A tag's ground and its text.</summary>
public readonly record struct BadgeConfig(Color SpriteColor, Color TextColor);

/// <summary>The colours of tags on what can be bought.</summary>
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
