using Vantra;

namespace QVX.Simulation;

/// <summary>A kind of action that a player can perform. It runs inside the player's game and may take many frames.</summary>
/// <param name="Weight">How often it is picked, relative to the others.</param>
/// <param name="Run">True when the player was told that it succeeded, false when it was refused or not possible, null when the outcome is unknown.</param>
internal sealed record ActionType(string Name, int Weight, Func<PlayerAction, Task<bool?>> Run);

/// <summary>An action that a player performs or has performed.</summary>
internal sealed class PlayerAction(Player player, ActionType type, Random random)
{
    private int _startCount;

    public Player Player => player;
    public ActionType Type => type;
    public string Name => type.Name;

    /// <summary>The profile in which the player performs it.</summary>
    public string Game { get; } = player.Id;

    /// <summary>Random numbers of its own: late draws do not depend on what other actions draw in the meantime.</summary>
    public Random Random => random;

    /// <summary>The costs and rewards that the player was shown.</summary>
    public List<Transaction> Transactions { get; } = [];

    /// <summary>Numbers shown on the player's pages during the action, prices among them.</summary>
    public SortedSet<decimal> SeenNumbers { get; } = [];

    /// <summary>What the player has pressed, and how to press the same place again.</summary>
    public List<(object Name, Func<Task> Press)> Presses { get; } = [];

    /// <summary>A button that could be pressed, but without any effect.</summary>
    public string? DeadButton { get; set; }

    /// <summary>A race that the back end has judged by another time than the player's.</summary>
    public string? WrongTime { get; set; }

    /// <summary>Calls that the server refused during the action without a message to the player.</summary>
    public List<string> UnexplainedRefusals { get; } = [];

    /// <summary>Whether faults are injected during the action.</summary>
    public bool HasFaults { get; init; }

    public Task<bool?> Task { get; private set; } = null!;

    /// <summary>Whether the game was restarted, or left for another device, before the action was completed.</summary>
    public bool IsInterrupted => player.Starts != _startCount;

    public bool IsOver => Task.IsCompleted || IsInterrupted || player is ScreenPlayer { IsClosed: true };

    /// <inheritdoc cref="ActionType.Run"/>
    public bool? Outcome => Task.IsCompletedSuccessfully ? Task.Result : null;

    public void Begin()
    {
        _startCount = player.Starts; // before the action runs, because it may be completed at once
        Task = player.Do(async () =>
        {
            var outcome = await type.Run(this);
            return IsInterrupted ? null : outcome; // the abandoned game may be out of date
        });
    }

    /// <summary>Waits until the server has answered the commands that were sent without waiting.</summary>
    public async Task WaitForAnswers()
    {
        while (Services.User.Journal is { DirtyEvents.Count: > 0 }) await Frame.Next();
    }

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    public override string ToString() => $"{player} {type.Name}";
}
