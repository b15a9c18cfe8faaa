/*
 * Checks conversions of token and marketplace data: texts become lock states, rarities, bonuses,
 * car data or an image address, with nothing stored between the tests. Missing, empty and misspelt
 * inputs are included to pin down which value takes the place of unusable data.
 */
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared.Orvane;
using QVX.Nft;
using QVX.NftCars;
using QVX.NftWorkshop;

namespace QVX.Tests;

public sealed class TokenTests
{
    /// <summary>
    /// A state outside the accepted ones locks the token, and case counts: Issued is open, issued
    /// is locked.
    /// </summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData("", false)]
    [InlineData("Issued", false)]
    [InlineData("ListingClosed", false)]
    [InlineData("Transferred", false)]
    [InlineData("Listed", true)]
    [InlineData("BURN REQUESTED", true)]
    [InlineData("issued", true)]
    public void TheBlockchainStateLocksAToken(string? state, bool isLocked) => Assert.Equal(isLocked, new OrvaneItem { BlockchainState = state }.IsLocked);

    /// <summary>
    /// An empty rarity falls back to the normal one. Names must match in case and numbers are not
    /// taken as enum values, so epic and 3 give None.
    /// </summary>
    [Theory]
    [InlineData("Epic", "Common", CommonData.Rarity.Epic)]
    [InlineData("", "Common", CommonData.Rarity.Common)]
    [InlineData("epic", null, CommonData.Rarity.None)]
    [InlineData("3", null, CommonData.Rarity.None)]
    public void RaritiesAreReadByName(string rarity, string? normal, CommonData.Rarity expected) =>
        Assert.Equal(expected, CommonData.GetRarity(new OrvaneTokenMetadata { Rarity = rarity, NormalRarity = normal }));

    /// <summary>
    /// The number is a percentage with or without its sign: 2.5 gives 0.025 and is shown as 2.5%.
    /// </summary>
    [Theory]
    [InlineData("15%", .15f, "15%")]
    [InlineData("2.5", .025f, "2.5%")]
    [InlineData(" ", 0, "0%")]
    [InlineData(null, 0, "0%")]
    public void BonusesAreReadFromTexts(string? text, float value, string shown)
    {
        Assert.Equal(value, WorkshopData.FromPercentage(text), 1e-6f);
        Assert.Equal(shown, WorkshopData.WithPercentage(text));
    }

    [Fact]
    public void ACarIsDescribedByItsMarketplaceData()
    {
        Assert.Equal("1998", CarData.GetCarCustomData(new() { CustomData = JObject.Parse("""{"chainMetadata":{"year":"1998"}}""") })?.Year);
        Assert.Null(CarData.GetCarCustomData(new() { CustomData = [] }));
        Assert.Null(CarData.GetCarCustomData(new()));
    }

    /// <summary>
    /// The slash, question mark and equals sign are escaped, so the name stays a single segment
    /// after /o/.
    /// </summary>
    [Fact]
    public void APicturesNameCannotPointToAnotherPath() => Assert.EndsWith("/o/..%2Fother%3Fa%3Db", CarData.GetDeleteImageUrl("../other?a=b"));
}
