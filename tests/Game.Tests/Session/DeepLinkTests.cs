using QVX.Cloud.Shared.Orvane;
using Vantra;

namespace QVX.Tests.Session;

public class DeepLinkTests
{
    private const string Redirect = OrvaneIdentityAuth.OAuthRedirectUrl;

    [Theory]
    [InlineData(Redirect + "?userState=Authenticated&code=c1", "c1")]
    [InlineData(Redirect + "?code=a&userState=Authenticated&code=c2&x", "c2")]
    [InlineData(Redirect + "?userState=Authenticated&code=", "")]
    [InlineData(Redirect + "?userState=authenticated&code=c1", null)]
    [InlineData(Redirect + "/?userState=Authenticated&code=c1", null)]
    [InlineData("https://elsewhere.example?userState=Authenticated&code=c1", null)]
    [InlineData("", null)]
    public void OnlyTheRedirectOfASignInContainsACode(string link, string? expected)
    {
        using var loop = new GameLoop();
        string? code = null;
        DeepLinkData.OnIdentityAuthCode += brought => code = brought;
        new DeepLinkData().OnDeepLinkActivated(link);
        Assert.Equal(expected, code);
    }
}
