using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace QVX.Cloud.Shared;

/// <summary>What signing in at the publisher needs. Base64url has no padding here.</summary>
public static class CryptographyUtils
{
    /// <param name="length">Bytes, before they are written as text.</param>
    public static string GenerateRandomDataBase64Url(uint length) =>
        ConvertToBase64UrlEncodeNoPadding(RandomNumberGenerator.GetBytes((int)length));

    public static string GenerateCodeSha256(string codeVerifier) =>
        ConvertToBase64UrlEncodeNoPadding(SHA256.HashData(Encoding.UTF8.GetBytes(codeVerifier)));

    public static string ConvertToBase64UrlEncodeNoPadding(byte[] buffer) => Base64Url.EncodeToString(buffer);

    public static byte[] Base64UrlDecode(string input) =>
        input.Length % 4 != 1 ? Base64Url.DecodeFromChars(input) : throw new FormatException("Illegal base64url string!");

    /// <returns>The third part of the token, for its first two.</returns>
    public static string SignJwtWithRsaKey(RSA rsaWithImportedPem, string unsignedJwt) => ConvertToBase64UrlEncodeNoPadding(
        rsaWithImportedPem.SignData(Encoding.UTF8.GetBytes(unsignedJwt), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
}
