using System.Text;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Signs requests to the cloud's services in a header.</summary>
public sealed class V4HeaderSigner : V4Signer
{
    private const string Algorithm = Scheme + "-HMAC-SHA256";

    /// <param name="headers">All are signed; host and date are added.</param>
    /// <param name="bodyHash">SHA-256 in small hexadecimal digits.</param>
    /// <param name="now">The cloud refuses a signature of another time.</param>
    /// <returns>The value of the header "Authorization".</returns>
    public string ComputeSignature(IDictionary<string, string> headers, string bodyHash, string awsAccessKey, string awsSecretKey, DateTimeOffset now)
    {
        var time = FormatTime(now);
        var scope = $"{time[..8]}/{Region}/{Service}/{Terminator}";
        UpdateCommonHeaders(headers);
        headers[XAmzDate] = time;

        var request = Sha256(Encoding.UTF8.GetBytes(CanonicalizeRequest(headers, bodyHash)));
        var signature = Convert.ToHexStringLower(ComputeKeyedHash(DeriveSigningKey(awsSecretKey, scope), $"{Algorithm}\n{time}\n{scope}\n{request}"));
        return $"{Algorithm} Credential={awsAccessKey}/{scope}, SignedHeaders={CanonicalizeHeaderNames(headers)}, Signature={signature}";
    }
}
