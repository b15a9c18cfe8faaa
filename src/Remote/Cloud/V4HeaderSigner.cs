using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Signs requests to the cloud's services in a header, by its Signature Version 4.</summary>
public sealed class V4HeaderSigner
{
    private const string Algorithm = "AWS4-HMAC-SHA256";
    private const string Terminator = "aws4_request";
    private const string Unreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";

    public required Uri EndpointUri { get; init; }
    public required string HttpMethod { get; init; }
    public required string Service { get; init; }
    public required string Region { get; init; }

    /// <param name="headers">All are signed; host and date are added.</param>
    /// <param name="bodyHash">SHA-256 in small hexadecimal digits.</param>
    /// <param name="now">The cloud refuses a signature of another time.</param>
    /// <returns>The value of the header "Authorization".</returns>
    public string ComputeSignature(IDictionary<string, string> headers, string bodyHash, string awsAccessKey, string awsSecretKey, DateTimeOffset now)
    {
        var time = now.UtcDateTime.ToString("yyyyMMddTHHmmssZ", CultureInfo.InvariantCulture);
        var scope = $"{time[..8]}/{Region}/{Service}/{Terminator}";
        headers.TryAdd("Host", EndpointUri.Authority);
        headers["X-Amz-Date"] = time;

        var signed = headers.Select(header => (Name: header.Key.ToLowerInvariant(), header.Value))
            .OrderBy(header => header.Name, StringComparer.Ordinal).ToArray();
        var names = string.Join(';', signed.Select(header => header.Name));
        var values = string.Concat(signed.Select(header => $"{header.Name}:{Trim(header.Value)}\n"));
        var request = $"{HttpMethod}\n{EncodePath(EndpointUri.AbsolutePath)}\n\n{values}\n{names}\n{bodyHash}";

        var key = Encoding.UTF8.GetBytes("AWS4" + awsSecretKey);
        foreach (var part in scope.Split('/')) key = Hash(key, part);
        var signature = Convert.ToHexStringLower(Hash(key, $"{Algorithm}\n{time}\n{scope}\n{Sha256(Encoding.UTF8.GetBytes(request))}"));
        return $"{Algorithm} Credential={awsAccessKey}/{scope}, SignedHeaders={names}, Signature={signature}";
    }

    public static string Sha256(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    private static byte[] Hash(byte[] key, string text) => HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text));

    private static string Trim(string value) => string.Join(' ', value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    /// <summary>The path is signed in a form that is encoded once more than it travels.</summary>
    private static string EncodePath(string path) =>
        string.Concat(path.Select(letter => letter == '/' || Unreserved.Contains(letter) ? $"{letter}" : $"%{(int)letter:X2}"));
}
