using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Behind the player's car, so that the rival stands in the picture as long as he can, above the dial.</summary>
internal sealed class ChaseView
{
    private const float GapSeconds = .45f, BlendSeconds = 1.2f, AimAhead = 27, AimUp = .08f, Widest = 60;

    /// <summary>Shorter races are over before another view would pay.</summary>
    private const float LongRace = 800, FarAway = 25;

    private static readonly Vector2 Center = new(.5f, .7185f);

    private static readonly Row[] ByGap =
    [
        new(-14, 4.9f, 1.4f, .9f, .3f, 47), new(-4, 5.1f, 1.45f, .5f, .2f, 50), new(0, 5.3f, 1.5f, 0, 0, 52), new(3, 6.6f, 1.85f, .3f, -.5f, 53),
        new(7, 8.4f, 2.2f, 1.1f, -1.3f, 53), new(12, 6.8f, 1.7f, 1.9f, .5f, 51), new(16, 4.9f, 1.35f, 2.25f, 1.7f, 49),
    ];

    private static readonly Row LastGear = new(0, 3.7f, .72f, 1.5f, 1.9f, 58, .33f), Alone = new(0, 4.2f, 1, 4.3f, 1.2f, 52, .2f);

    private float? _gap;
    private float _lastGear, _alone;

    /// <param name="Gap">The player's lead in metres.</param>
    private readonly record struct Row(float Gap, float Behind, float Up, float Z, float AimZ, float FieldOfView, float Lift = 0)
    {
        public static Row Blend(in Row a, in Row b, float share) => new(
            0, Maths.Lerp(a.Behind, b.Behind, share), Maths.Lerp(a.Up, b.Up, share), Maths.Lerp(a.Z, b.Z, share), Maths.Lerp(a.AimZ, b.AimZ, share),
            Maths.Lerp(a.FieldOfView, b.FieldOfView, share), Maths.Lerp(a.Lift, b.Lift, share));
    }

    /// <param name="tail">Where the player's car ends.</param>
    public FilmView Update(IDragRaceMode race, float tail, RoadFeel feel, float seconds)
    {
        var car = race.PlayerCar!;
        var gap = race.OpponentCar is { } rival ? car.PositionOnTrack - rival.PositionOnTrack : ByGap[^1].Gap;
        _gap = _gap is { } shown ? shown + (gap - shown) * MathF.Min(1, seconds / GapSeconds) : gap;
        var isLong = race.Distance > LongRace;
        _lastGear = Maths.MoveTowards(_lastGear, isLong && car.Vyro!.Gear == car.Vyro.NumGears ? 1 : 0, seconds / BlendSeconds);
        _alone = Maths.MoveTowards(_alone, isLong && gap > FarAway ? 1 : 0, seconds / BlendSeconds);

        var row = Row.Blend(Row.Blend(Find(_gap.Value), LastGear, FilmView.Ease(_lastGear)), Alone, FilmView.Ease(_alone));
        var from = new Vector3(tail - row.Behind - feel.Back, row.Up + feel.Up, row.Z);
        return new(from, new(from.X + AimAhead, row.Up + AimUp + row.Lift, row.AimZ), MathF.Min(Widest, row.FieldOfView + feel.Widening), Center);
    }

    private static Row Find(float gap)
    {
        for (var i = 1; i < ByGap.Length; i++)
            if (gap < ByGap[i].Gap) return Row.Blend(ByGap[i - 1], ByGap[i], Maths.SmoothStep(0, 1, (gap - ByGap[i - 1].Gap) / (ByGap[i].Gap - ByGap[i - 1].Gap)));
        return ByGap[^1];
    }
}
