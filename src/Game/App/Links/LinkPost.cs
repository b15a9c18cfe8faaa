using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using QVX.Files;
using Vantra;

namespace QVX;

/// <summary>
/// Whoever clicks a link of the game starts it once more. That second program hands the link to the game that runs, through a pipe
/// which only the same user can open.
/// </summary>
internal sealed class LinkPost : IDisposable
{
    /// <summary>Of a link and the end of its line.</summary>
    private const int MaxLength = 4096;

    private const byte Taken = 1;

    /// <summary>Until somebody is known to be there: a game that was killed leaves its pipe.</summary>
    private static readonly TimeSpan PatienceForNobody = TimeSpan.FromSeconds(2);

    /// <summary>A game that draws on all cores may answer late, and a code to sign in with comes once.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly CancellationTokenSource _end = new();
    private readonly NamedPipeServerStream? _pipe;

    /// <param name="folder">The data of the game that listens.</param>
    /// <param name="opened">Is called on other threads.</param>
    public LinkPost(DataFolder folder, Action<string> opened)
    {
        try
        {
            _pipe = new(GetName(folder.Path), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            _ = Task.Run(() => Listen(_pipe, opened));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or PlatformNotSupportedException)
        {
            Log.Warning($"Links will not reach the game while it runs: {e.Message}");
        }
    }

    /// <summary>Whether a link can be one of the game's, and reach it.</summary>
    public static bool Carries(string link) => Encoding.UTF8.GetByteCount(link) < MaxLength;

    /// <summary>To every game of this user: with profiles there may be several, and only the one that waits for the link heeds it.</summary>
    /// <param name="home">Holds the games' folders.</param>
    /// <returns>Whether any took it.</returns>
    public static bool Deliver(string link, string home)
    {
        if (!Directory.Exists(home)) return false;
        var games = Directory.GetDirectories(home, GameApp.DataFolder + "*").Select(GetName).Where(static name => OperatingSystem.IsWindows() || File.Exists(name));
        return Task.WhenAll(games.Select(game => Task.Run(() => Bring(link, game)))).GetAwaiter().GetResult().Contains(true);
    }

    public void Dispose()
    {
        _end.Cancel();
        _pipe?.Dispose();
    }

    /// <summary>Windows keeps pipes in a place of their own; elsewhere they are files, and lie among the player's.</summary>
    internal static string GetName(string folder) => OperatingSystem.IsWindows()
        ? $"{GameApp.DataFolder}-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder.ToUpperInvariant())))}"
        : Path.Combine(folder, "links");

    private static async Task<bool> Bring(string link, string pipeName)
    {
        try
        {
            using var limit = new CancellationTokenSource(PatienceForNobody);
            await using var pipe = new NamedPipeClientStream(".", pipeName, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.ConnectAsync(limit.Token);
            limit.CancelAfter(Patience);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), limit.Token);
            var answer = new byte[1];
            return await pipe.ReadAsync(answer, limit.Token) == 1 && answer[0] == Taken;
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
                limit.CancelAfter(Patience);
                if (await Read(pipe, limit.Token) is not { } link) continue;
                opened(link);
                await pipe.WriteAsync(new[] { Taken }, limit.Token);
            }
            catch (Exception e) when (e is IOException or OperationCanceledException or ObjectDisposedException or UnauthorizedAccessException)
            {
                // The program went, or was another user's; or the game ends.
            }
            finally
            {
                // Also when the program has gone before its answer: a broken pipe takes nobody else.
                if (hasCaller && !_end.IsCancellationRequested) pipe.Disconnect();
            }
        }
    }

    /// <returns>Null for what is no link of the game.</returns>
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
