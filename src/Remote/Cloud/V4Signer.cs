using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>The steps of the cloud's Signature Version 4.</summary>
public abstract class V4Signer
{
    public const string Scheme = "AWS4", Terminator = "aws4_request", Iso8601BasicFormat = "yyyyMMddTHHmmssZ", XAmzDate = "X-Amz-Date";

    private const string Unreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";

    public required Uri EndpointUri { get; init; }
    public required string HttpMethod { get; init; }
    public required string Service { get; init; }
    public required string Region { get; init; }

    public static string Sha256(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    public static string UrlEncode(string data, bool isPath) =>
        string.Concat(Encoding.UTF8.GetBytes(data).Select(letter => Unreserved.Contains((char)letter) || isPath && letter is (byte)'/' or (byte)':' ? $"{(char)letter}" : $"%{letter:X2}"));

    protected static string FormatTime(DateTimeOffset now) => now.UtcDateTime.ToString(Iso8601BasicFormat, CultureInfo.InvariantCulture);

    protected void UpdateCommonHeaders(IDictionary<string, string> headers) => headers.TryAdd("Host", EndpointUri.Authority);

    /// <summary>The names of all that is signed.</summary>
    protected static string CanonicalizeHeaderNames(IDictionary<string, string> headers) => string.Join(';', Sort(headers).Select(static header => header.Name));

    protected static string CanonicalizeHeaders(IDictionary<string, string> headers) =>
        string.Concat(Sort(headers).Select(static header => $"{header.Name}:{string.Join(' ', header.Value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))}\n"));

    /// <summary>The path is signed in a form that is encoded once more than it travels.</summary>
    protected string CanonicalResourcePath() => UrlEncode(EndpointUri.AbsolutePath, isPath: true);

    protected string CanonicalizeRequest(IDictionary<string, string> headers, string bodyHash) =>
        $"{HttpMethod}\n{CanonicalResourcePath()}\n\n{CanonicalizeHeaders(headers)}\n{CanonicalizeHeaderNames(headers)}\n{bodyHash}";

    /// <param name="scope">Day, region, service and terminator.</param>
    protected static byte[] DeriveSigningKey(string awsSecretKey, string scope) =>
        scope.Split('/').Aggregate(Encoding.UTF8.GetBytes(Scheme + awsSecretKey), ComputeKeyedHash);

    protected static byte[] ComputeKeyedHash(byte[] key, string data) => HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(data));

    private static IEnumerable<(string Name, string Value)> Sort(IDictionary<string, string> headers) =>
        headers.Select(static header => (Name: header.Key.ToLowerInvariant(), header.Value)).OrderBy(static header => header.Name, StringComparer.Ordinal);
}
