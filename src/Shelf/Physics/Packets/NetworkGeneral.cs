using Plugins.Vyro.Server.Packets;

namespace Vyro.Server.Packets;

public static class NetworkGeneral
{
    public const int ProtocolId = 1;
    public const int FramesPerSecond = 50;
    public const float FixedDelta = 0.02f;
    public const int MaxGameSequence = 1024;
    public const int HalfMaxGameSequence = MaxGameSequence / 2;

    public static readonly int PacketTypesCount = Enum.GetValues<PacketType>().Length;

    /// <summary>Returns how far sequence number a is ahead of b, considering that both wrap around.</summary>
    public static int SeqDiff(int a, int b) => Diff(a, b, HalfMaxGameSequence);

    /// <inheritdoc cref="SeqDiff"/>
    /// <param name="halfMax">Half of the range of sequence numbers.</param>
    public static int Diff(int a, int b, int halfMax) => (a - b + 3 * halfMax) % (2 * halfMax) - halfMax;
}
