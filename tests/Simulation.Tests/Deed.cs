using Vantra;

namespace QVX.Simulation;

/// <summary>A kind of action that a player can perform. It runs inside the player's game and may take many frames.</summary>
/// <param name="Weight">How often it is picked, relative to the others.</param>
/// <param name="Run">True when the player was told that it succeeded, false when it was refused or not possible, null when the outcome is unknown.</param>
internal sealed record Choice(string Name, int Weight, Func<Deed, Task<bool?>> Run);

/// <summary>An action that a player performs or has performed.</summary>
internal sealed class Deed(Player player, Choice type, Random random)
{
    private int _startCount;

    public Player Player => player;
    public Choice Choice => type;
    public string Name => type.Name;

    /// <summary>The profile in which the player performs it.</summary>
    public string Game { get; } = player.Id;

    /// <summary>Random numbers of its own: late draws do not depend on what other actions draw in the meantime.</summary>
    public Random Luck => random;

    /// <summary>The costs and rewards that the player was shown.</summary>
    public List<Deal> Deals { get; } = [];

    /// <summary>Numbers shown on the player's pages during the action, prices among them.</summary>
    public SortedSet<decimal> Read { get; } = [];

    /// <summary>How many controls the player has pressed.</summary>
    public int Presses { get; set; }

    /// <summary>Calls that the server refused during the action without a message to the player.</summary>
    public List<string> Unexplained { get; } = [];

    /// <summary>Whether faults are injected during the action.</summary>
    public bool IsHarmed { get; init; }

    public Task<bool?> Task { get; private set; } = null!;

    /// <summary>Whether the game was restarted, or left for another device, before the action was completed.</summary>
    public bool IsCutOff => player.Starts != _startCount;

    public bool IsOver => Task.IsCompleted || IsCutOff;

    /// <inheritdoc cref="Choice.Run"/>
    public bool? Outcome => Task.IsCompletedSuccessfully ? Task.Result : null;

    public void Begin()
    {
        _startCount = player.Starts; // before the action runs, because it may be completed at once
        Task = player.Do(async () =>
        {
            var outcome = await type.Run(this);
            return IsCutOff ? null : outcome; // the abandoned game may be out of date
        });
    }

    /// <summary>Waits until the server has answered the commands that were sent without waiting.</summary>
    public async Task Settle()
    {
        while (Services.User.Journal is { DirtyEvents.Count: > 0 }) await Frame.Next();
    }

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    public override string ToString() => $"{player} {type.Name}";
}
