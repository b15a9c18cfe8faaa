using Vantra;

namespace QVX.Simulation;

/// <summary>Something that a player can do. It runs in his game, and may last for many frames.</summary>
/// <param name="Weight">How often it comes, beside the others.</param>
/// <param name="Run">True when he was told that it is done, false when he was told no, null when he cannot know.</param>
internal sealed record Choice(string Name, int Weight, Func<Deed, Task<bool?>> Run);

/// <summary>It is being done, or was.</summary>
internal sealed class Deed(Player player, Choice type, Random random)
{
    private int _startCount;

    public Player Player => player;
    public Choice Choice => type;
    public string Name => type.Name;

    /// <summary>In which of his games he does it.</summary>
    public string Game { get; } = player.Id;

    /// <summary>Its own: what is drawn late does not depend on what others draw meanwhile.</summary>
    public Random Luck => random;

    /// <summary>What he was told that it costs or brings.</summary>
    public List<Deal> Deals { get; } = [];

    /// <summary>Numbers that stood on his pages meanwhile. Prices are among them.</summary>
    public SortedSet<decimal> Read { get; } = [];

    /// <summary>What he has pressed on them.</summary>
    public int Presses { get; set; }

    /// <summary>Calls that were turned down meanwhile, and of which no message said a word.</summary>
    public List<string> Unexplained { get; } = [];

    /// <summary>Something goes wrong meanwhile.</summary>
    public bool IsHarmed { get; init; }

    public Task<bool?> Task { get; private set; } = null!;

    /// <summary>His game has ended in the middle of it, or goes on where he does not see it.</summary>
    public bool IsCutOff => player.Starts != _startCount;

    public bool IsOver => Task.IsCompleted || IsCutOff;

    /// <inheritdoc cref="Choice.Run"/>
    public bool? Outcome => Task.IsCompletedSuccessfully ? Task.Result : null;

    public void Begin() => (_startCount, Task) = (player.Starts, player.Do(async () =>
    {
        var outcome = await type.Run(this);
        return IsCutOff ? null : outcome; // a game that he has left believes much that is no longer so
    }));

    /// <summary>Waits for the answers to what he has done without waiting.</summary>
    public async Task Settle()
    {
        while (Services.User.Journal is { DirtyEvents.Count: > 0 }) await Frame.Next();
    }

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    public override string ToString() => $"{player} {type.Name}";
}
