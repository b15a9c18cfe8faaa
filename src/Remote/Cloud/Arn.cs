namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>The cloud's name of a resource.</summary>
/// <param name="Resource">May hold colons of its own.</param>
public sealed record Arn(string Partition, string Service, string Region, string AccountId, string Resource)
{
    public static Arn Parse(string? text) =>
        text?.Split(':', 6) is ["arn", { Length: > 0 } partition, { Length: > 0 } service, var region, var account, { Length: > 0 } resource]
            ? new Arn(partition, service, region, account, resource)
            : throw new FormatException($"\"{text}\" is not a resource name of the form arn:partition:service:region:account:resource.");
}
