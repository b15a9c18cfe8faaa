using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using static QVX.SerializationData.Balance.Impl.CustomizationVariant;

namespace QVX.Tests;

public sealed class CarCustomizerTests : IDisposable
{
    private const string Car = "mizara_kado";

    private readonly GameLoop _loop = new();

    public CarCustomizerTests() => Catalogue.Add(typeof(CarCustomizer).Assembly);

    public void Dispose() => _loop.Dispose();

    /// <summary>Without colours in the catalogue, every paint is allowed; without variants of a part, none is.</summary>
    [Fact]
    public void TheCatalogueRestrictsWhatTheModelOffers()
    {
        var all = CarCustomizer.From(Customize.CreateDefault(), Car);
        var narrow = CarCustomizer.From(Customize.CreateDefault(), Car, new() { Hood = [A, S, Q], Colors = [] });
        var noStock = CarCustomizer.From(default, Car, new() { Colors = [C, B] });

        Assert.Equal([A, S], narrow.GetVariantsOfPart(CarPart.Hood).Order());
        Assert.Empty(narrow.GetVariantsOfPart(CarPart.Spoiler));
        Assert.Equal([CarPart.Hood], narrow.GetCustomizableParts());
        Assert.Equal(all.AvailableMaterials, narrow.AvailableMaterials);
        Assert.Equal((S, all.AvailableMaterials.ToList().IndexOf(S)), (all.GetDefaultVariant(), all.StockColorIndex));
        Assert.Equal([B, C], noStock.AvailableMaterials);
        Assert.Equal(B, noStock.GetPart(CarPart.All).VariantMaterial);
        Assert.Null(noStock.GetStockColor(S));
    }

    [Fact]
    public void AnUnavailableVariantIsReplacedByTheStockPart()
    {
        var customizer = CarCustomizer.From(new() { BodyKits = new() { Hood = Q, Spoiler = A } }, Car);

        Assert.Equal(new Dictionary<CarPart, CustomizationVariant> { [CarPart.Spoiler] = A }, customizer.InstalledParts);
        Assert.False(customizer.SelectPart(CarPart.All, A));
        Assert.False(customizer.SelectMaterial(Q, CarPart.All));
    }

    [Theory]
    [InlineData("#FF000080", 1, 0, 0, 128 / 255f)]
    [InlineData("", -1, 0, 0, 0)]
    [InlineData("FF000080", -1, 0, 0, 0)]
    [InlineData("#red", -1, 0, 0, 0)]
    [InlineData(null, -1, 0, 0, 0)]
    public void StoredColoursAreReadOrIgnored(string? text, float r, float g, float b, float a)
    {
        var customizer = CarCustomizer.From(new() { UnderglowColor = text, PaintColor = text }, Car);

        Assert.Equal(r < 0 ? null : new Color(r, g, b, a), customizer.UnderglowColor);
        Assert.Equal(customizer.UnderglowColor, customizer.GetPart(CarPart.All).Color);
    }

    [Fact]
    public void EveryRandomLookIsValid()
    {
        for (var i = 0; i < 20; i++)
        {
            var look = CarCustomizer.CreateRandom(Car, []);
            var customizer = CarCustomizer.From(look, Car);

            Assert.NotNull(customizer.SmokeColor);
            Assert.Equal(look.BodyKits.Hood, customizer.InstalledParts[CarPart.Hood]);
            Assert.InRange(customizer.GetPart(CarPart.All).Color!.Value.R, 0, CarCustomizer.BrightnessLimit + .01f);
        }
    }

    [Theory, InlineData("#FF0000FF", true, "#FF0000FF"), InlineData("#FF00", false, "#000000FF"), InlineData("FF0000FF", false, "#000000FF"), InlineData(null, false, "#000000FF")]
    public void AnInvalidColourIsReadAsBlack(string? text, bool isColour, string read)
    {
        Assert.Equal(isColour, ColorExtensions.TryParseColor(text, out var color));
        Assert.Equal(read, color.ToHexString());
    }
}
