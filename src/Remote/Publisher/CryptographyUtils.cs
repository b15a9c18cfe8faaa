using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace QVX.Cloud.Shared;

/// <summary>Cryptography for signing in with the publisher. Base64url is written without padding.</summary>
public static class CryptographyUtils
{
    /// <param name="length">In bytes, before encoding.</param>
    public static string GenerateRandomDataBase64Url(uint length) =>
        ConvertToBase64UrlEncodeNoPadding(RandomNumberGenerator.GetBytes((int)length));

    public static string GenerateCodeSha256(string codeVerifier) =>
        ConvertToBase64UrlEncodeNoPadding(SHA256.HashData(Encoding.UTF8.GetBytes(codeVerifier)));

    public static string ConvertToBase64UrlEncodeNoPadding(byte[] buffer) => Base64Url.EncodeToString(buffer);

    public static byte[] Base64UrlDecode(string input) =>
        input.Length % 4 != 1 ? Base64Url.DecodeFromChars(input) : throw new FormatException("Illegal base64url string!");

    /// <returns>The signature, which is the third part of the token.</returns>
    public static string SignJwtWithRsaKey(RSA rsaWithImportedPem, string unsignedJwt) => ConvertToBase64UrlEncodeNoPadding(
        rsaWithImportedPem.SignData(Encoding.UTF8.GetBytes(unsignedJwt), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
}
