using System.Security.Cryptography;
using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A command from the back end to a player's state.</summary>
public abstract class InboxCommand(string? id, string? sender) : Command
{
    [JsonProperty] public string? Id { get; set; } = id;

    /// <summary>Recorded as the source of everything that the command gives or takes.</summary>
    [JsonProperty] public string? Sender { get; set; } = sender;

    [JsonProperty] public DateTime Time { get; set; }

    /// <summary>The id and a summary of the contents, for logs. It does not authenticate the command.</summary>
    public string Sign => string.IsNullOrEmpty(field) ? field = CalculateSign() : field;

    public override string ToString() => $"{base.ToString()} - Sign:{Sign}";

    protected virtual string CalculateSign() => Id ?? "";

    protected static string CalculateSerializedHash(params IEnumerable<object?> records) =>
        Convert.ToBase64String(MD5.HashData([.. records.SelectMany(Serializer.SerializeToBson)]));
}
