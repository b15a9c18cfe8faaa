namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>The URLs of a stage of the cloud's API gateway.</summary>
public sealed class ApiGatewayStageData(string apiId, string stageName, string region)
{
    /// <summary>Service name for signing requests.</summary>
    public const string ServiceName = "execute-api";

    public string ApiId => apiId;
    public string StageName => stageName;
    public string Region => region;

    /// <summary>URL for WebSocket connections.</summary>
    public string ConnectionUrl => $"wss://{Host}/{stageName}";

    /// <summary>URL for sending messages to connected clients.</summary>
    public string CallbackUrl => $"https://{Host}/{stageName}";

    private string Host => $"{apiId}.{ServiceName}.{region}.amazonaws.com";

    /// <param name="stageArn">The stage's resource name: "arn:aws:apigateway:region::/apis/id/stages/name".</param>
    public static ApiGatewayStageData FromStageArn(string stageArn)
    {
        if (stageArn.Split(':', 6) is not ["arn", _, _, var region, _, var resource]) throw new ArgumentException($"\"{stageArn}\" is not a resource name of the form arn:partition:service:region:account:resource.", nameof(stageArn));
        if (resource.Split('/') is not [_, "apis", var api, _, var stage])
            throw new ArgumentException($"Stage ARN resource is in incorrect format. Should be /apis/<api-id>/stages/<stage-name>, actual {resource}", nameof(stageArn));
        return new(api, stage, region);
    }
}
