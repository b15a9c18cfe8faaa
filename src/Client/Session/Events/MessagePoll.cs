using System.Net;
using QVX.Cloud.Shared;

namespace QVX;

/// <summary>
/// Polls a queue and handles its messages on the game's thread, each once and one after the other. Messages stay in the queue until
/// they are deleted, which happens a few messages later.
/// </summary>
/// <param name="take">Handles a message. An error is logged and the message still counts as handled, or it would be delivered forever.</param>
/// <param name="signInAgain">Signs in again when the back end no longer knows whose queue it is. Returns whether to retry.</param>
/// <param name="resumed">
/// Called when the queue answers again after an error, before its messages are handled. A restarted back end keeps no messages from before
/// that answer.
/// </param>
public sealed class MessagePoll(IMessageQueue queue, Action<string> take, TimeProvider time, Func<Task<bool>>? signInAgain = null, Action? resumed = null) : IDisposable
{
    /// <summary>How many handled messages are kept before the oldest is deleted.</summary>
    private const int MaxMessagesCapacity = 5;

    /// <summary>After an error. Never longer: players who do not poll for a few seconds count as offline, and lose their duels.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly CancellationTokenSource _end = new();

    /// <summary>Handled messages, each as it was delivered last.</summary>
    private readonly Dictionary<string, QueuedMessage> _handled = [];

    private readonly Queue<string> _deletable = [];

    private long _lastAnswer = time.GetTimestamp();

    /// <summary>The time since the queue last answered.</summary>
    public TimeSpan Silence => time.GetElapsedTime(_lastAnswer);

    /// <summary>Polls the queue until <see cref="Dispose"/>.</summary>
    public async Task Run()
    {
        var (isLost, hasSignedIn) = (false, false);
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var messages = await queue.Receive(_end.Token);
                _lastAnswer = time.GetTimestamp();
                if (isLost) resumed?.Invoke();
                foreach (var message in messages) Handle(message);
                (isLost, hasSignedIn) = (false, false);
                await ProcessMessageDeletion();
            }
            catch (OperationCanceledException) when (_end.IsCancellationRequested) { }
            catch (Exception e)
            {
                isLost = true;
                // A queue that is refused also after the sign-in belongs to another player, for example because a sign-out has failed halfway.
                if (e is HttpRequestException { StatusCode: HttpStatusCode.Forbidden } && !hasSignedIn && await TrySignInAgain())
                {
                    hasSignedIn = true;
                    Log.Info("The back end was restarted; the player is signed in again");
                    continue;
                }
                hasSignedIn = false;
                Log.Error($"Error while getting server events: `{e.Message}`");
                await Task.Delay(Pause, time, _end.Token).TryExecute();
            }
        }
    }

    public void Dispose() => _end.Cancel();

    /// <summary>Signs in again. After an error, polling continues with a pause.</summary>
    private async Task<bool> TrySignInAgain()
    {
        if (signInAgain is null) return false;
        var signIn = await signInAgain().TryExecute();
        if (signIn.Exception is { } error) Log.Error(error);
        return signIn.Result;
    }

    private void Handle(QueuedMessage message)
    {
        if (_end.IsCancellationRequested) return;
        var isProcessed = CheckMessageProcessed(message);
        MarkMessageProcessed(message);
        if (isProcessed) return;
        try
        {
            take(message.Body);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    private static string KeyOf(QueuedMessage message) => message.Id ?? message.Body;

    private bool CheckMessageProcessed(QueuedMessage message) => _handled.ContainsKey(KeyOf(message));

    private void MarkMessageProcessed(QueuedMessage message)
    {
        if (!CheckMessageProcessed(message)) _deletable.Enqueue(KeyOf(message));
        _handled[KeyOf(message)] = message;
    }

    private async Task ProcessMessageDeletion()
    {
        if (_deletable.Count <= MaxMessagesCapacity) return;
        var key = _deletable.Dequeue();
        if (await queue.Delete(_handled[key]).TryExecute() is { IsSuccess: false } failed) Log.Error(failed.Exception!);
        else _handled.Remove(key);
    }
}
