using System.Runtime.CompilerServices;

namespace Vantra;

/// <summary>
/// Something to wait for on the game's thread, in either form: <c>await Wait.Seconds(2)</c> or, in a routine, <c>yield return
/// Wait.Seconds(2)</c>. The waiting code resumes in a later frame, or with <see cref="Frame.End"/> at the end of this one.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, EndOfFrame, GameTime, UnscaledTime, Condition, Task, Routine }

    internal Kind For { get; init; }
    internal double Length { get; init; }

    /// <summary>The condition, task or routine.</summary>
    internal object? Source { get; init; }
    internal CancellationToken Token { get; init; }

    /// <summary>Waits in game time, which stops at time scale 0.</summary>
    public static Wait Seconds(double seconds, CancellationToken token = default) =>
        new() { For = Kind.GameTime, Length = seconds, Token = token };

    /// <summary>Waits in unscaled time, which continues at time scale 0.</summary>
    public static Wait RealSeconds(double seconds, CancellationToken token = default) =>
        new() { For = Kind.UnscaledTime, Length = seconds, Token = token };

    /// <summary>Checks a condition once a frame. If it throws, the exception is logged and the wait ends; a routine ends with it.</summary>
    public static Wait Until(Func<bool> condition, CancellationToken token = default) =>
        new() { For = Kind.Condition, Source = condition, Token = token };

    /// <summary>Waits for a task in a routine; async methods await the task itself. If the task fails, so does the routine.</summary>
    public static implicit operator Wait(Task task) => new() { For = Kind.Task, Source = task };

    /// <summary>Waits for the end of another routine, which is stopped together with the one that waits.</summary>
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

        /// <exception cref="OperationCanceledException">The token was cancelled meanwhile.</exception>
        public void GetResult() => wait.Token.ThrowIfCancellationRequested();

        public void OnCompleted(Action continuation) => GameLoop.Current.Waits.Add(wait, continuation);
        public void UnsafeOnCompleted(Action continuation) => OnCompleted(continuation);
    }
}

/// <summary>Waits for points in a frame.</summary>
public static class Frame
{
    /// <summary>Counts frames from 1; 0 before the first.</summary>
    public static int Number => GameLoop.Current.FrameNumber;

    /// <summary>Resumes in the routines stage of the next frame, after the layout and picture of this one. Works at time scale 0, too.</summary>
    public static Wait Next(CancellationToken token = default) => new() { For = Wait.Kind.Frame, Token = token };

    /// <summary>Resumes when this frame's picture has been drawn.</summary>
    public static Wait End(CancellationToken token = default) => new() { For = Wait.Kind.EndOfFrame, Token = token };
}
