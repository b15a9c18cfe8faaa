namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Where a stage of the cloud's gateway is reached.</summary>
public sealed class ApiGatewayStageData(string apiId, string stageName, string region)
{
    /// <summary>Under which requests to it are signed.</summary>
    public const string ServiceName = "execute-api";

    public string ApiId => apiId;
    public string StageName => stageName;
    public string Region => region;

    /// <summary>For sockets.</summary>
    public string ConnectionUrl => $"wss://{Host}/{stageName}";

    /// <summary>For messages to those who are connected.</summary>
    public string CallbackUrl => $"https://{Host}/{stageName}";

    private string Host => $"{apiId}.{ServiceName}.{region}.amazonaws.com";

    /// <param name="stageArn">The cloud's own name of the stage: "arn:aws:apigateway:region::/apis/id/stages/name".</param>
    public static ApiGatewayStageData FromStageArn(string stageArn)
    {
        if (stageArn.Split(':', 6) is not ["arn", _, _, var region, _, var resource]) throw new ArgumentException($"\"{stageArn}\" is no name of the cloud's.", nameof(stageArn));
        if (resource.Split('/') is not [_, "apis", var api, _, var stage])
            throw new ArgumentException($"Stage ARN resource is in incorrect format. Should be /apis/<api-id>/stages/<stage-name>, actual {resource}", nameof(stageArn));
        return new(api, stage, region);
    }
}
