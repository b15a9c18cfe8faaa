using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Race;

/// <summary>The opponent in a campaign race.</summary>
/// <param name="Before">What they say on the way to the line.</param>
/// <param name="After">What they say after losing.</param>
public sealed record CampaignRival(string Name, string? Before, string? After)
{
    /// <summary>Colours that a careful owner of a single car would choose.</summary>
    private static readonly string[] Paints =
    [
        "#B3121DFF", "#0F3D91FF", "#E09A12FF", "#0B6E4FFF", "#D4D6DCFF", "#2A303AFF", "#5B1F9EFF", "#E0501FFF", "#0A87A0FF", "#7A0F2BFF", "#C4BCA6FF", "#2F74B5FF", "#D2B400FF",
    ];

    private static readonly PaintFinishType[] Finishes = [PaintFinishType.GLOSS, PaintFinishType.METALLIC, PaintFinishType.PEARL, PaintFinishType.NORMAL];

    /// <summary>Returns null for other races and for races without a known driver.</summary>
    public static CampaignRival? Of(CampaignRaceBalance? race)
    {
        if (race is null || GameContent.City.Rivals.FirstOrDefault(rival => rival.Name == race.Name) is not { } rival) return null;
        return GameContent.City.FindDriver(rival.Driver) is { } driver ? new(driver.FullName, Translate(rival.BeforeKey), Translate(rival.AfterKey)) : null;
    }

    /// <inheritdoc cref="GetCarLook(string,string?)"/>
    public Customize GetCarLook(string? model) => GetCarLook(Name, model);

    /// <summary>Returns the look of a driver's car: always the same for a driver and model, so that it matches their card.</summary>
    public static Customize GetCarLook(string driver, string? model)
    {
        var chance = new VisualRandom(driver.Aggregate(0, static (seed, letter) => unchecked(seed * 31 + letter)));
        var look = CarCustomizer.CreateRandom(model, GameContent.Balance?.Rims ?? [], chance);
        (look.PaintColor, look.PaintMaterial) = (Paints[chance.Below(Paints.Length)], Finishes[chance.Below(Finishes.Length)]);
        return look;
    }

    private static string? Translate(string? key) => string.IsNullOrEmpty(key) ? null : key.Localize();
}
