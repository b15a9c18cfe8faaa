using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A client's commands, with the configuration that was used to run them.</summary>
[Record]
public sealed class CommandBatch
{
    public CommandBatch() { }
    public CommandBatch(Command[] commands, string[] balanceUrls) => (Commands, BalanceUrls) = (commands, balanceUrls);

    public Command[] Commands { get; set; } = [];
    public string[] BalanceUrls { get; set; } = [];
}
