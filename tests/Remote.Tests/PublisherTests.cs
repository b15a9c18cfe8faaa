using System.Net;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;
using Server.Data.Orvane;

namespace QVX.Tests;

public sealed class PublisherTests
{
    [Fact]
    public void TheChallengeIsTheStandardHashOfTheSecret()
    {
        Assert.Equal("E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM", CryptographyUtils.GenerateCodeSha256("dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk"));

        var (challenge, verifier) = OrvaneIdentityAuth.GeneratePKCE();
        Assert.Matches("^[A-Za-z0-9_-]{43}$", verifier);
        Assert.Equal(challenge, CryptographyUtils.GenerateCodeSha256(verifier));
        Assert.NotEqual(verifier, OrvaneIdentityAuth.GeneratePKCE().Verifier);
    }

    [Fact]
    public void OnlyAValidChallengeIsPutIntoTheBrowsersAddress()
    {
        var challenge = new string('a', 43);

        Assert.EndsWith($"?client_id={OrvaneIdentityAuth.ClientId}&response_type=code&code_challenge={challenge}&code_challenge_method=S256"
            + $"&redirect_uri={OrvaneIdentityAuth.OAuthRedirectUrl}", OrvaneIdentityAuth.GenerateLoginUrl(challenge));
        foreach (var other in new[] { "", "abc", new string('a', 42) + "&", new string('a', 42) + "ä" })
            Assert.Throws<ArgumentException>(() => OrvaneIdentityAuth.GenerateLoginUrl(other));
    }

    [Fact]
    public async Task ACodeIsExchangedForATokenOrNothing()
    {
        var request = OrvaneIdentityAuth.CreateIdentityTokenRequest("a code", "secret");
        Assert.Equal($"client_id={OrvaneIdentityAuth.ClientId}&code=a+code&code_verifier=secret&grant_type=authorization_code"
            + "&redirect_uri=quartertomidnight%3A%2F%2Foauth2%2Fcallback", await request.Content!.ReadAsStringAsync());

        Assert.Equal("token", await Answer(HttpStatusCode.OK));
        Assert.Equal("", await Answer(HttpStatusCode.BadRequest));

        static Task<string?> Answer(HttpStatusCode status) => OrvaneIdentityAuth.GetTokenFromResponse(
            new HttpResponseMessage(status) { Content = new StringContent("""{"access_token":"token","expires_in":60}""") });
    }

    [Fact]
    public void ATokenContainsThePlayersIdentity()
    {
        var claims = CryptographyUtils.ConvertToBase64UrlEncodeNoPadding(Encoding.UTF8.GetBytes("""{"sub":"jo ✓","email_verified":true}"""));

        var read = OrvaneIdentityAuth.DecodeJwtToken($"header.{claims}.signature");

        Assert.Equal(("jo ✓", true, ""), (read!.Sub, read.EmailVerified, read.Email));
        foreach (var other in new[] { null, "", claims, $"header.{claims}" }) Assert.Null(OrvaneIdentityAuth.DecodeJwtToken(other));
        Assert.Throws<FormatException>(() => OrvaneIdentityAuth.DecodeJwtToken("header.abcde.signature"));
    }

    [Fact]
    public void AnOrderContainsTheItemsThatWerePlaced()
    {
        var order = new OrvaneShopOrder { ShopName = "shop" };
        order.PlaceVirtualCurrencyOrder("coins", 1);
        order.PlaceContainerOrder("box", 1);
        order.PlaceBundleOrder("bundle", 1);
        order.PlaceItemOrder("item", 1);
        order.PlaceItemOrder("item", 1);
        Assert.Equal(["item", "item", "bundle", "box", "coins"], order.GetItemsShopIds());

        order.Flush();

        Assert.Equal(("shop", 0), (order.ShopName, order.GetItemsShopIds().Count));
    }

    [Fact]
    public void ABundleContainsCarsAndMoney()
    {
        var issued = IssuedInventory.FromBundle(new GetShopBundleByIdResponse
        {
            Items = [new() { Id = "kind", DisplayName = "Boxen", ExternalId = "car" }],
            VirtualCurrencyItems = [new() { CurrencyCode = "soft", Amount = 500 }],
        });

        Assert.True(issued.IsValid);
        Assert.Equal("Boxen : 1,soft : 500", issued.ToStringIssuedItems());
        Assert.Equal([("Car", "car", "1"), ("Currency", "soft", "500")],
            issued.CombineItems().Select(thing => (thing.GetItemClass(), thing.GetExternalId(), thing.GetAmount())));
        Assert.Equal((false, "NoItems"), (new IssuedInventory().IsValid, new IssuedInventory().ToStringIssuedItems()));
    }

    [Fact]
    public void WeightsAreOptional() => Assert.Equal((0, 0),
        Serializer.DeserializeFromJson<DropTableItem>("""{"weight":null,"maxCount":null}""") is { } entry ? (entry.Weight, entry.MaxCount) : default);

    [Fact]
    public void DatesFromTheMarketplaceAreNotConverted() => Assert.Equal("2026-05-01T00:00:00+02:00",
        (string?)Serializer.DeserializeFromJson<Item>("""{"expiresAt":"2026-05-01T00:00:00+02:00"}""")!.ExpiresAt);
}
