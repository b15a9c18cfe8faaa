using LiteNetLib;

namespace QVX.Net;

/// <summary>
/// Counts the datagrams that the network library cannot read. By default it writes a line to
/// the console for each, and anyone could send it a million of them.
/// </summary>
internal sealed class UnreadableDatagramCounter : INetLogger
{
    private static long s_count;

    public static long Count => Interlocked.Read(ref s_count);

    /// <summary>Installs the counter for the whole process, because the library supports only one logger.</summary>
    public static void Install() => NetDebug.Logger ??= new UnreadableDatagramCounter();

    public void WriteNet(NetLogLevel level, string str, params object[] args) => Interlocked.Increment(ref s_count);
}
