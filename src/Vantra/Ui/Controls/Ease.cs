namespace Vantra.Ui;

/// <summary>Easing curves for all motion: cubic Béziers from (0, 0) to (1, 1).</summary>
public readonly record struct Ease(float X1, float Y1, float X2, float Y2)
{
    public static readonly Ease
        Out = new(.16f, 1, .3f, 1),
        In = new(.7f, 0, .84f, 0),
        Both = new(.65f, 0, .35f, 1),

        // Overshoots and comes back.
        Back = new(.34f, 1.4f, .64f, 1);

    /// <param name="time">0 to 1.</param>
    public float At(float time)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        float low = 0, high = 1, t = time;
        for (var i = 0; i < 14; i++) // bisection: 1/16000, far below a pixel
        {
            if (Bezier(X1, X2, t) < time) low = t;
            else high = t;
            t = (low + high) / 2;
        }
        return Bezier(Y1, Y2, t);
    }

    /// <summary>Returns the same movement as a curve between two points, for clips and tweens.</summary>
    public Curve Over(float startTime, float startValue, float endTime, float endValue)
    {
        const int pieces = 10; // less than a thousandth off the exact curve
        if (endTime <= startTime) return new(CurveKey.Step(startTime, endValue));
        var (seconds, change) = (endTime - startTime, endValue - startValue);
        Span<CurveKey> keys = stackalloc CurveKey[pieces + 1];
        for (var i = 0; i <= pieces; i++)
        {
            var t = i / (float)pieces;
            var slope = BezierSlope(Y1, Y2, t) / MathF.Max(.01f, BezierSlope(X1, X2, t)) * change / seconds;
            keys[i] = new(startTime + Bezier(X1, X2, t) * seconds, startValue + Bezier(Y1, Y2, t) * change, slope, slope);
        }
        return new(keys);
    }

    private static float BezierSlope(float a, float b, float t) =>
        3 * a * (1 - t) * (1 - t) + 6 * (b - a) * t * (1 - t) + 3 * (1 - b) * t * t;

    private static float Bezier(float a, float b, float t) =>
        3 * a * t * (1 - t) * (1 - t) + 3 * b * t * t * (1 - t) + t * t * t;
}
