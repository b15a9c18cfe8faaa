using System.Security.Cryptography;
using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A message of the back end to a player's state.</summary>
public abstract class InboxCommand(string? id, string? sender) : Command
{
    [JsonProperty] public string? Id { get; set; } = id;

    /// <summary>Stands in the records of what the command gives and takes.</summary>
    [JsonProperty] public string? Sender { get; set; } = sender;

    [JsonProperty] public DateTime Time { get; set; }

    /// <summary>Says in short what the message holds, for logs. It proves nothing.</summary>
    public string Sign => string.IsNullOrEmpty(field) ? field = CalculateSign() : field;

    public override string ToString() => $"{base.ToString()} - Sign:{Sign}";

    protected virtual string CalculateSign() => Id ?? "";

    protected static string CalculateSerializedHash(params IEnumerable<object?> records) =>
        Convert.ToBase64String(MD5.HashData([.. records.SelectMany(Serializer.SerializeToBson)]));
}
