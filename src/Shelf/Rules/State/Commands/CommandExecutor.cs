using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>
/// Executes a client's commands strictly in sequence, for a back end that numbers commands; the game's own back end numbers events. After
/// an error the state may contain a partly executed command, so it must be discarded and loaded again.
/// </summary>
public sealed class CommandExecutor(GameContext context, IChecksumCalculator checksumCalculator)
{
    /// <summary>Maximum number of game objects that a client's command may change.</summary>
    public const int MaxDirtyObject = 25;

    /// <returns>
    /// False when the command's check fails or clients may not send it. True also for a command that was executed
    /// before.
    /// </returns>
    /// <exception cref="FutureCommandException">An earlier command is missing.</exception>
    /// <exception cref="CheckCommandException">The command was executed, but changed too many objects, or others than on the client.</exception>
    public bool ExecuteClientCommand(Command command)
    {
        var player = context.PlayerState;
        if (command.SequenceNumber <= player.LastSequenceNumber)
        {
            Log.Debug($"Skip player command ({command}): low sequence number");
            return true;
        }
        if (command.SequenceNumber != player.LastSequenceNumber + 1) throw new FutureCommandException(command);
        if (!ClientCommands.IsAccepted(command))
        {
            Log.Error($"A client sent a command that only the back end may send: {command}");
            return false;
        }
        context.TimeManager.Update();
        if (!command.Check(context)) return false;

        Execute(command);
        player.LastSequenceNumber = command.SequenceNumber;
        CheckLastExecution(command);
        return true;
    }

    /// <summary>Executes commands until one fails. Those before it stay executed, and a retry of the batch continues after them.</summary>
    public void ExecuteServerBatch(IEnumerable<Command> commands)
    {
        foreach (var command in commands)
            if (!ExecuteClientCommand(command))
                throw new CheckCommandException(command, "Check", "");
    }

    /// <summary>Executes a command without a sequence number or limits.</summary>
    public bool ExecuteAdminCommand(Command command)
    {
        context.TimeManager.Update();
        if (!command.Check(context))
        {
            Log.Debug("Command check didn't pass.");
            return false;
        }
        Execute(command);
        return true;
    }

    private void Execute(Command command)
    {
        Log.Debug($"Player command ({command})");
        try
        {
            command.Execute(context);
        }
        catch (Exception)
        {
            Log.Error(new CommandExecutionException(command));
            throw;
        }
    }

    private void CheckLastExecution(Command command)
    {
        if (command.Checksum is null)
        {
            command.Checksum = checksumCalculator.CalculateCommandChecksum(command, context.PlayerContext);
        }
        else if (command.Checksum.Length > 0)
        {
            var expected = checksumCalculator.CalculateCommandChecksum(command, context.PlayerContext);
            var violations = checksumCalculator.Check(expected, command.Checksum).ToArray();
            if (violations.Length > 0) throw new CheckCommandException(command, "Checksum", violations.ToPrettyString());
        }

        if (command.DirtyObjects.Count > MaxDirtyObject)
            throw new CheckCommandException(command, "DirtyObjects", $"{command.DirtyObjects.Count} > {MaxDirtyObject}");
    }
}

public sealed class CheckCommandException(Command command, string stage, string message) : Exception($"{command}: {stage}: {message}");

public sealed class CommandExecutionException(Command command) : Exception(command.ToString());

public sealed class FutureCommandException(Command command) : Exception(command.ToString());
