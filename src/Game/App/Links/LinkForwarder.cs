using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using QVX.Files;
using Vantra;

namespace QVX;

/// <summary>
/// Forwards links to the running game. Clicking a link of the game starts a second process, which hands the link to the first one
/// through a named pipe that only the same user can open.
/// </summary>
internal sealed class LinkForwarder : IDisposable
{
    /// <summary>In bytes, with the line break at the end.</summary>
    private const int MaxLength = 4096;

    private const byte Accepted = 1;

    /// <summary>Short, because a game that was killed leaves its pipe behind.</summary>
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(2);

    /// <summary>Long, because a game that draws on all cores may answer late, and a sign-in code is sent only once.</summary>
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(5);

    private readonly CancellationTokenSource _end = new();
    private readonly NamedPipeServerStream? _pipe;

    /// <param name="folder">Data folder of the game that listens.</param>
    /// <param name="opened">Called for each link, on another thread.</param>
    public LinkForwarder(DataFolder folder, Action<string> opened)
    {
        try
        {
            _pipe = new(GetName(folder.Path), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            _ = Task.Run(() => Listen(_pipe, opened));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or PlatformNotSupportedException)
        {
            Log.Warning($"The running game cannot receive links: {e.Message}");
        }
    }

    /// <summary>Whether the link is short enough to be forwarded.</summary>
    public static bool CanForward(string link) => Encoding.UTF8.GetByteCount(link) < MaxLength;

    /// <summary>Sends the link to every running game of this user: there may be one per profile, and only the one that expects the link acts on it.</summary>
    /// <param name="home">The folder that contains the games' data folders.</param>
    /// <returns>Whether any game accepted it.</returns>
    public static bool Forward(string link, string home)
    {
        if (!Directory.Exists(home)) return false;
        var games = Directory.GetDirectories(home, GameApp.DataFolder + "*").Select(GetName).Where(static name => OperatingSystem.IsWindows() || File.Exists(name));
        return Task.WhenAll(games.Select(game => Task.Run(() => Send(link, game)))).GetAwaiter().GetResult().Contains(true);
    }

    public void Dispose()
    {
        _end.Cancel();
        _pipe?.Dispose();
    }

    /// <summary>Returns the name of the game's pipe. Windows has a namespace for pipes; elsewhere a pipe is a file, here in the data folder.</summary>
    internal static string GetName(string folder) => OperatingSystem.IsWindows()
        ? $"{GameApp.DataFolder}-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder.ToUpperInvariant())))}"
        : Path.Combine(folder, "links");

    private static async Task<bool> Send(string link, string pipeName)
    {
        try
        {
            using var limit = new CancellationTokenSource(ConnectTimeout);
            await using var pipe = new NamedPipeClientStream(".", pipeName, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.ConnectAsync(limit.Token);
            limit.CancelAfter(AnswerTimeout);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), limit.Token);
            var answer = new byte[1];
            return await pipe.ReadAsync(answer, limit.Token) == 1 && answer[0] == Accepted;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            return false;
        }
    }

    private async Task Listen(NamedPipeServerStream pipe, Action<string> opened)
    {
        while (!_end.IsCancellationRequested)
        {
            var hasCaller = false;
            try
            {
                await pipe.WaitForConnectionAsync(_end.Token);
                hasCaller = true;
                using var limit = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
                limit.CancelAfter(AnswerTimeout);
                if (await Read(pipe, limit.Token) is not { } link) continue;
                opened(link);
                await pipe.WriteAsync(new[] { Accepted }, limit.Token);
            }
            catch (Exception e) when (e is IOException or OperationCanceledException or ObjectDisposedException or UnauthorizedAccessException)
            {
                // The sender has exited or belongs to another user, or the game is closing.
            }
            finally
            {
                // Also when the sender exited before its answer: a broken pipe accepts no further connection.
                if (hasCaller && !_end.IsCancellationRequested) pipe.Disconnect();
            }
        }
    }

    /// <returns>Null for anything that is not a link of the game.</returns>
    private static async Task<string?> Read(Stream pipe, CancellationToken limit)
    {
        var (buffer, length) = (new byte[MaxLength], 0);
        while (length < MaxLength && await pipe.ReadAsync(buffer.AsMemory(length), limit) is > 0 and var count)
        {
            length += count;
            if (buffer[length - 1] == '\n') return Encoding.UTF8.GetString(buffer, 0, length - 1) is var link && StartOptions.IsLink(link) ? link : null;
        }
        return null;
    }
}
