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

    /// <summary>A call that takes longer has failed, so that those behind it can go.</summary>
    public TimeSpan TimeLimit { get; init; } = IBackEndLink.UsualTimeLimit;

    public string SessionId { get; init; } = SessionInfo.SessionId;

    /// <summary>Is told of calls that failed, but not of those that were refused.</summary>
    public Action<Exception> Failed { get; init; } = ErrorHandleAgent.Error;

    /// <summary>
    /// Signs the player in once more: a back end that has begun anew knows nobody. Any thread may ask, and nothing of it may wait
    /// for the <see cref="Queue"/>. Null while nobody plays.
    /// </summary>
    public Func<Task>? SignInAgain { get; set; }

    /// <summary>
    /// Waits until the client has taken the player's events up to a number. Answers are held back for it, so that the
    /// caller finds the player as the call has left him.
    /// </summary>
    public Func<long, Task> EventsTaken { get; set; } = _ => Task.CompletedTask;

    /// <summary>For all who find out at the same time.</summary>
    /// <returns>Whether it is worth asking again.</returns>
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
