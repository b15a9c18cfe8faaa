namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Signs an address, for callers that cannot set headers: a socket, a link.</summary>
public sealed class V4QueryParamSigner : V4Signer
{
    /// <returns>What is added to the query; the caller's own parameters are signed, too, and stay his to send.</returns>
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
