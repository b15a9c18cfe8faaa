namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Signs a URL, for callers that cannot set headers, such as WebSockets and links.</summary>
public sealed class V4QueryParamSigner : V4Signer
{
    /// <returns>The parameters to add to the query. The signature includes the caller's own parameters, which the caller must send as well.</returns>
    public override string ComputeSignature(
        IDictionary<string, string> headers, string queryParameters, string bodyHash, string awsAccessKey, string awsSecretKey, DateTimeOffset now)
    {
        UpdateCommonHeaders(headers);
        var own = string.Join('&',
            Pair(XAmzAlgorithm, Algorithm), Pair(XAmzCredential, $"{awsAccessKey}/{GetScope(now)}"),
            Pair(XAmzDate, FormatTime(now)), Pair(XAmzSignedHeaders, CanonicalizeHeaderNames(headers)));
        var signature = Sign(ComputeCanonicalRequestHash(headers, $"{queryParameters}&{own}", bodyHash), awsSecretKey, now);
        return $"{own}&{XAmzSignature}={signature}";
    }

    private static string Pair(string name, string value) => $"{name}={UrlEncode(value, isPath: false)}";
}
