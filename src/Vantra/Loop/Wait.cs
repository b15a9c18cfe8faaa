using System.Runtime.CompilerServices;

namespace Vantra;

/// <summary>
/// Something to wait for on the game's thread, in either form: <c>await Wait.Seconds(2)</c> or, in a routine,
/// <c>yield return Wait.Seconds(2)</c>. Whoever waits goes on in a later frame, never in the same step.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, EndOfFrame, GameTime, UnscaledTime, Condition, Task, Routine }

    internal Kind For { get; init; }
    internal double Length { get; init; }

    /// <summary>The condition, task or routine.</summary>
    internal object? Source { get; init; }
    internal CancellationToken Token { get; init; }

    /// <summary>Game time: stands still at time scale 0.</summary>
    public static Wait Seconds(double seconds, CancellationToken token = default) =>
        new() { For = Kind.GameTime, Length = seconds, Token = token };

    /// <summary>Unscaled time: goes on at time scale 0.</summary>
    public static Wait RealSeconds(double seconds, CancellationToken token = default) =>
        new() { For = Kind.UnscaledTime, Length = seconds, Token = token };

    /// <summary>Looks once a frame. A condition that fails is logged and ends the wait.</summary>
    public static Wait Until(Func<bool> condition, CancellationToken token = default) =>
        new() { For = Kind.Condition, Source = condition, Token = token };

    /// <summary>For routines; asynchronous methods await a task itself. The routine that waits gets its error.</summary>
    public static implicit operator Wait(Task task) => new() { For = Kind.Task, Source = task };

    /// <summary>The end of another routine, which is stopped together with the one that waits for it.</summary>
    public static implicit operator Wait(Routine routine) => new() { For = Kind.Routine, Source = routine };

    internal bool IsForEndOfFrame => For == Kind.EndOfFrame;

    internal bool IsOver(WaitStart since, GameLoop loop) => IsForEndOfFrame || loop.FrameNumber > since.Frame && For switch
    {
        Kind.GameTime => loop.Clock.Now >= since.Now + Length,
        Kind.UnscaledTime => loop.Clock.UnscaledNow >= since.UnscaledNow + Length,
        Kind.Condition => ((Func<bool>)Source!)(),
        Kind.Task => ((Task)Source!).IsCompleted,
        Kind.Routine => ((Routine)Source!).IsDone,
        _ => true,
    };

    public Awaiter GetAwaiter() => new(this);

    public async Task AsTask() => await this;

    public readonly struct Awaiter(Wait wait) : ICriticalNotifyCompletion
    {
        public bool IsCompleted => false;

        /// <exception cref="OperationCanceledException">The token fired meanwhile.</exception>
        public void GetResult() => wait.Token.ThrowIfCancellationRequested();

        public void OnCompleted(Action continuation) => GameLoop.Current.Waits.Add(wait, continuation);
        public void UnsafeOnCompleted(Action continuation) => OnCompleted(continuation);
    }
}

/// <summary>Waits that belong to the frame.</summary>
public static class Frame
{
    /// <summary>Counts frames from 1; 0 before the first.</summary>
    public static int Number => GameLoop.Current.FrameNumber;

    /// <summary>
    /// Resumes among the routines of the next frame, never of this one, also at time scale 0: after this frame's
    /// layout and picture.
    /// </summary>
    public static Wait Next(CancellationToken token = default) => new() { For = Wait.Kind.Frame, Token = token };

    /// <summary>Resumes when this frame's picture has been drawn.</summary>
    public static Wait End(CancellationToken token = default) => new() { For = Wait.Kind.EndOfFrame, Token = token };
}
