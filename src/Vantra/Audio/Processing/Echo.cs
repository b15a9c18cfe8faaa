namespace Vantra.Audio;

/// <summary>A place, described by its echoes. Delays are in samples.</summary>
/// <param name="Early">The first two reflections, and their strength.</param>
/// <param name="Lines">Delays of the later reflections between all walls: four lengths without a common divisor.</param>
public sealed record EchoRoom((int Delay, float Gain)[] Early, float EarlyCutoff, int[] Lines, float Cutoff, float Feedback);

/// <summary>Two early reflections, and four delay lines that feed each other.</summary>
public sealed class Echo
{
    private readonly EchoRoom _room;
    private readonly DelayLine _send;
    private readonly DelayLine[] _lines;
    private readonly OnePole[] _filters;
    private OnePole _early1, _early2;

    public Echo(EchoRoom room)
    {
        _room = room;
        _send = new(room.Early.Max(tap => tap.Delay));
        _lines = [.. room.Lines.Select(length => new DelayLine(length))];
        _filters = [.. room.Lines.Select(_ => new OnePole(room.Cutoff))];
        (_early1, _early2) = (new(room.EarlyCutoff), new(room.EarlyCutoff));
    }

    public (float Left, float Right) Next(float send)
    {
        _send.Write(send);
        var first = _room.Early[0].Gain * _early1.Low(_send.Read(_room.Early[0].Delay));
        var second = _room.Early[1].Gain * _early2.Low(_send.Read(_room.Early[1].Delay));

        float a = Line(0), b = Line(1), c = Line(2), d = Line(3);
        var half = .5f * (a + b + c + d);
        var feedback = _room.Feedback;
        _lines[0].Write(.35f * send + feedback * (a - half));
        _lines[1].Write(.35f * send + feedback * (b - half));
        _lines[2].Write(first + feedback * (c - half));
        _lines[3].Write(second + feedback * (d - half));

        // Stereo width, which cancels out when both sides are added.
        var side = .5f * (a - b + c - d);
        return (first + second + half + side, first + second + half - side);
    }

    private float Line(int index) => _filters[index].Low(_lines[index].Read(_room.Lines[index]));
}
