using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>
/// Runs a client's commands strictly in their sequence, for a back end that counts commands; the game's own counts events. After
/// an error the state may hold half a command; it must be dropped then, and read again as it was last saved.
/// </summary>
public sealed class CommandExecutor(GameContext context, IChecksumCalculator checksumCalculator)
{
    /// <summary>The most game objects that one command of a client may change.</summary>
    public const int MaxDirtyObject = 25;

    /// <returns>
    /// False when the command's check refuses it, or when clients have no business with it. True also for a command that has
    /// been executed before.
    /// </returns>
    /// <exception cref="FutureCommandException">An earlier command is missing.</exception>
    /// <exception cref="CheckCommandException">The command was executed, and changed too much, or other things than on the client.</exception>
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
            Log.Error($"A client sent what only the back end may: {command}");
            return false;
        }
        context.TimeManager.Update();
        if (!command.Check(context)) return false;

        Execute(command);
        player.LastSequenceNumber = command.SequenceNumber;
        CheckLastExecution(command);
        return true;
    }

    /// <summary>Those before a failing command stay executed; a batch that is sent again goes on after them.</summary>
    public void ExecuteServerBatch(IEnumerable<Command> commands)
    {
        foreach (var command in commands)
            if (!ExecuteClientCommand(command))
                throw new CheckCommandException(command, "Check", "");
    }

    /// <summary>Outside the sequence and without limits.</summary>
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
