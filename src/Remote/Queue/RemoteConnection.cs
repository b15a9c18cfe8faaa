using QVX.Cloud.Shared.Game;

namespace QVX.Cloud.Shared.Remote;

/// <summary>What all calls of one client to its back end share.</summary>
public sealed class RemoteConnection(IFunctionInvoker functions)
{
    private readonly Lock _gate = new();
    private Task<bool>? _signIn;

    public IFunctionInvoker Functions { get; } = functions;

    public RemoteMethodCallQueue Queue { get; init; } = new();
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>A call that takes longer has failed, so that the calls queued behind it can continue.</summary>
    public TimeSpan TimeLimit { get; init; } = IBackEndLink.DefaultTimeLimit;

    public string SessionId { get; init; } = SessionInfo.SessionId;

    /// <summary>Handles errors of calls that have failed, but not of those that were refused.</summary>
    public Action<Exception> Failed { get; init; } = ErrorHandleAgent.Error;

    /// <summary>
    /// Signs the player in again after the back end was restarted. May be called on any thread, and must not wait for the
    /// <see cref="Queue"/>. Null while no player is signed in.
    /// </summary>
    public Func<Task>? SignInAgain { get; set; }

    /// <summary>
    /// Waits until the client has applied the player's events up to a number. Answers are held back until then, so that the caller
    /// sees the effects of the call.
    /// </summary>
    public Func<long, Task> WaitForEvents { get; set; } = _ => Task.CompletedTask;

    /// <summary>Signs in again, once for all calls that fail at the same time.</summary>
    /// <returns>Whether the call can be retried.</returns>
    public Task<bool> TrySignInAgain()
    {
        lock (_gate) return _signIn is { IsCompleted: false } ? _signIn : _signIn = Task.Run(Try);

        async Task<bool> Try()
        {
            if (SignInAgain is not { } signIn) return false;
            try
            {
                await signIn();
                return true;
            }
            catch (Exception e)
            {
                Log.Error(e);
                return false;
            }
        }
    }
}
