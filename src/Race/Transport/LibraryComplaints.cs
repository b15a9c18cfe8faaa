using LiteNetLib;

namespace QVX.Net;

/// <summary>
/// The library writes a line on the console for every datagram that it cannot read, and anybody may send it a million of them.
/// They are counted instead.
/// </summary>
internal sealed class LibraryComplaints : INetLogger
{
    private static long s_count;

    public static long Count => Interlocked.Read(ref s_count);

    /// <summary>For the whole process; the library knows but one logger.</summary>
    public static void CountOnly() => NetDebug.Logger ??= new LibraryComplaints();

    public void WriteNet(NetLogLevel level, string str, params object[] args) => Interlocked.Increment(ref s_count);
}
