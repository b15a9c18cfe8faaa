using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>The steps of the cloud's Signature Version 4.</summary>
public abstract class V4Signer
{
    public const string Scheme = "AWS4", Algorithm = Scheme + "-HMAC-SHA256", Terminator = "aws4_request";
    public const string Iso8601BasicFormat = "yyyyMMddTHHmmssZ", DateStringFormat = "yyyyMMdd";
    public const string XAmzAlgorithm = "X-Amz-Algorithm", XAmzCredential = "X-Amz-Credential", XAmzDate = "X-Amz-Date",
        XAmzSignedHeaders = "X-Amz-SignedHeaders", XAmzSignature = "X-Amz-Signature";

    /// <summary>The body hash of a request without a body.</summary>
    public static readonly string EmptyBodySha256 = Sha256([]);

    private const string Unreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";

    public required Uri EndpointUri { get; init; }
    public required string HttpMethod { get; init; }
    public required string Service { get; init; }
    public required string Region { get; init; }

    public static string Sha256(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    public static string UrlEncode(string data, bool isPath) =>
        string.Concat(Encoding.UTF8.GetBytes(data).Select(letter => Unreserved.Contains((char)letter) || isPath && letter is (byte)'/' or (byte)':' ? $"{(char)letter}" : $"%{letter:X2}"));

    /// <param name="headers">All are signed; the host is added.</param>
    /// <param name="queryParameters">URL-encoded names and values; no name twice.</param>
    /// <param name="bodyHash">SHA-256 in lower-case hexadecimal digits.</param>
    /// <param name="now">The cloud refuses a signature of another time.</param>
    public abstract string ComputeSignature(
        IDictionary<string, string> headers, string queryParameters, string bodyHash, string awsAccessKey, string awsSecretKey, DateTimeOffset now);

    protected static string FormatTime(DateTimeOffset now) => now.UtcDateTime.ToString(Iso8601BasicFormat, CultureInfo.InvariantCulture);

    /// <summary>Returns the day, region and service for which a signature is valid.</summary>
    protected string GetScope(DateTimeOffset now) =>
        $"{now.UtcDateTime.ToString(DateStringFormat, CultureInfo.InvariantCulture)}/{Region}/{Service}/{Terminator}";

    protected void UpdateCommonHeaders(IDictionary<string, string> headers) => headers.TryAdd("Host", EndpointUri.Authority);

    /// <summary>Returns the names of all signed headers.</summary>
    protected static string CanonicalizeHeaderNames(IDictionary<string, string> headers) => string.Join(';', Sort(headers).Select(static header => header.Name));

    protected static string CanonicalizeHeaders(IDictionary<string, string> headers) =>
        string.Concat(Sort(headers).Select(static header => $"{header.Name}:{string.Join(' ', header.Value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))}\n"));

    /// <summary>Returns the path as it is signed: URL-encoded once more than it is sent.</summary>
    protected string CanonicalResourcePath() => UrlEncode(EndpointUri.AbsolutePath, isPath: true);

    /// <exception cref="ArgumentException">A name occurs twice.</exception>
    protected static string CanonicalizeQueryParameters(string queryParameters)
    {
        var sorted = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var pair in queryParameters.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=');
            sorted.Add(parts[0], parts.Length > 1 ? parts[1] : "");
        }
        return string.Join('&', sorted.Select(static pair => $"{pair.Key}={pair.Value}"));
    }

    protected string CanonicalizeRequest(IDictionary<string, string> headers, string queryParameters, string bodyHash) =>
        $"{HttpMethod}\n{CanonicalResourcePath()}\n{CanonicalizeQueryParameters(queryParameters)}\n{CanonicalizeHeaders(headers)}\n{CanonicalizeHeaderNames(headers)}\n{bodyHash}";

    protected string ComputeCanonicalRequestHash(IDictionary<string, string> headers, string queryParameters, string bodyHash) =>
        Sha256(Encoding.UTF8.GetBytes(CanonicalizeRequest(headers, queryParameters, bodyHash)));

    protected string Sign(string canonicalRequestHash, string awsSecretKey, DateTimeOffset now)
    {
        var scope = GetScope(now);
        return Convert.ToHexStringLower(ComputeKeyedHash(DeriveSigningKey(awsSecretKey, scope), $"{Algorithm}\n{FormatTime(now)}\n{scope}\n{canonicalRequestHash}"));
    }

    /// <param name="scope">Day, region, service and terminator.</param>
    protected static byte[] DeriveSigningKey(string awsSecretKey, string scope) =>
        scope.Split('/').Aggregate(Encoding.UTF8.GetBytes(Scheme + awsSecretKey), ComputeKeyedHash);

    protected static byte[] ComputeKeyedHash(byte[] key, string data) => HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(data));

    private static IEnumerable<(string Name, string Value)> Sort(IDictionary<string, string> headers) =>
        headers.Select(static header => (Name: header.Key.ToLowerInvariant(), header.Value)).OrderBy(static header => header.Name, StringComparer.Ordinal);
}
