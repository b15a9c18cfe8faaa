namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Signs requests to the cloud's services in a header.</summary>
public sealed class V4HeaderSigner : V4Signer
{
    /// <summary>Also adds the date to the headers.</summary>
    /// <returns>The value of the header "Authorization".</returns>
    public override string ComputeSignature(
        IDictionary<string, string> headers, string queryParameters, string bodyHash, string awsAccessKey, string awsSecretKey, DateTimeOffset now)
    {
        UpdateCommonHeaders(headers);
        headers[XAmzDate] = FormatTime(now);
        var signature = Sign(ComputeCanonicalRequestHash(headers, queryParameters, bodyHash), awsSecretKey, now);
        return $"{Algorithm} Credential={awsAccessKey}/{GetScope(now)}, SignedHeaders={CanonicalizeHeaderNames(headers)}, Signature={signature}";
    }
}
