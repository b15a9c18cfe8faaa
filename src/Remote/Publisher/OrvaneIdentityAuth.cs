using System.Text;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>
/// Links a player to a publisher account. The back end creates a secret and gives out its hash, with which the player signs in in a
/// browser. The resulting code can only be exchanged with the secret, and so only by the back end.
/// </summary>
public static class OrvaneIdentityAuth
{
    public const string ClientId = "6e1f0a52-6d0b-4a0e-9a53-0c2f7f6f3b1d";
    public const string OAuthUrl = "https://identity.orvane.example/oauth2/authorize";
    public const string TokenUrl = "https://identity.orvane.example/oauth2/token";

    /// <summary>The link with which the browser returns to the game.</summary>
    public const string OAuthRedirectUrl = "quartertomidnight://oauth2/callback";

    public const uint LengthCodeVerifier = 32;

    /// <param name="url">Without its query.</param>
    public static bool CheckOAuthRedirectUrl(string url) => url == OAuthRedirectUrl;

    /// <summary>Returns the address of the sign-in page, to open in the player's browser.</summary>
    /// <param name="page">The page's address, which differs if the back end has another publisher.</param>
    public static string GenerateLoginUrl(string codeChallenge, string page = OAuthUrl) =>
        codeChallenge.Length == 43 && codeChallenge.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? $"{page}?client_id={ClientId}&response_type=code&code_challenge={codeChallenge}&code_challenge_method=S256"
                + $"&redirect_uri={OAuthRedirectUrl}"
            : throw new ArgumentException("The code challenge must have 43 Base64url characters.", nameof(codeChallenge));

    /// <returns>The public hash, and the secret.</returns>
    public static (string Challenge, string Verifier) GeneratePKCE()
    {
        var verifier = CryptographyUtils.GenerateRandomDataBase64Url(LengthCodeVerifier);
        return (CryptographyUtils.GenerateCodeSha256(verifier), verifier);
    }

    public static HttpRequestMessage CreateIdentityTokenRequest(string authCode, string codeVerifier) => new(HttpMethod.Post, TokenUrl)
    {
        Content = new FormUrlEncodedContent(
        [
            new("client_id", ClientId),
            new("code", authCode),
            new("code_verifier", codeVerifier),
            new("grant_type", "authorization_code"),
            new("redirect_uri", OAuthRedirectUrl),
        ]),
    };

    /// <returns>Empty when the code was not accepted.</returns>
    public static async Task<string?> GetTokenFromResponse(HttpResponseMessage response) => response.IsSuccessStatusCode
        ? JsonConvert.DeserializeObject<IdentityVerifiedResponse>(await response.Content.ReadAsStringAsync())?.AccessToken
        : "";

    /// <summary>Reads the claims of a token. Does not check its signature: use only tokens received directly from the publisher.</summary>
    /// <returns>Null for what is no token.</returns>
    public static IdentityJwtBody? DecodeJwtToken(string? jwtToken) => jwtToken?.Split('.') is [_, var claims, _, ..]
        ? JsonConvert.DeserializeObject<IdentityJwtBody>(Encoding.UTF8.GetString(CryptographyUtils.Base64UrlDecode(claims)))
        : null;
}
