using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;

namespace QVX;

/// <summary>The one who plays, as screens and widgets see him. They change him by commands only.</summary>
public interface IPlayer
{
    /// <summary>Null before the sign-in. A reload puts another in its place: keep ids, never the context.</summary>
    GameContext? Context { get; }

    /// <summary>Something about him is new. At most once a frame.</summary>
    event Action? Changed;

    /// <summary>
    /// Executes a command here and at the back end. What it changes can be read when this returns; the task fails when the
    /// command is refused.
    /// </summary>
    Task Execute(Command command);
}

/// <summary>Nobody is signed in.</summary>
public sealed class NoPlayer : IPlayer
{
    public GameContext? Context => null;
    public event Action? Changed { add { } remove { } }

    public Task Execute(Command command) => Task.FromException(new InvalidOperationException("Nobody is signed in."));
}

public static partial class Services
{
    public static IPlayer Player => GetOrTwin<IPlayer, NoPlayer>();
}
