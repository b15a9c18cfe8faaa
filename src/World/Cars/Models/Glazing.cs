using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Cuts the front, rear and side windows. Their edges follow pillars and roof, so the blueprint defines only where they end.</summary>
internal static class Glazing
{
    private const float ScreenRim = .022f, WindowRim = .014f, OverBelt = .012f;

    public static void Cut(BodyBuilder body)
    {
        var glass = body.Car.Glass;
        Glaze(body, View.Cabin, Screen(body.Form, glass.Front.X, glass.Front.Y, glass.PillarA, glass.PillarA, .05f),
            ScreenRim, Finish.Black);
        Glaze(body, View.Cabin, Screen(body.Form, glass.Rear.X, glass.Rear.Y, glass.PillarC, glass.PillarC, .05f),
            ScreenRim, Finish.Black);
        CutSideWindow(body, glass);
    }

    /// <summary>Returns the outline of the panel between the front and the rear window.</summary>
    public static Outline Roof(BodyBuilder body)
    {
        var glass = body.Car.Glass;
        return Screen(body.Form, glass.Front.Y, glass.Rear.X, glass.PillarA, glass.PillarC, 0);
    }

    /// <summary>Turns an area of the skin into a pane with a rim. Both remain part of the skin.</summary>
    private static void Glaze(BodyBuilder body, View view, Outline outline, float rim, Finish rimFinish)
    {
        body.Recolour(view, outline, rimFinish, f => f.IsCabin && f.Finish == Finish.Paint);
        body.Recolour(view, outline.Shrink(rim), Finish.Glass, f => f.IsCabin && f.Finish == rimFinish);
    }

    private static Outline Screen(BodyForm form, float from, float to, float pillarFrom, float pillarTo, float round)
    {
        const int steps = 7;
        var points = new List<Vector2>();
        for (var i = 0; i <= steps; i++)
        {
            var share = i / (float)steps;
            var place = from + (to - from) * share;
            var pillar = pillarFrom + (pillarTo - pillarFrom) * share;
            points.Add(new(EdgeAt(form, place, pillar), (float)form.RoofLength(place)));
        }
        // Past the centre line, where the other half takes over.
        points.Add(new(-.3f, points[^1].Y));
        points.Add(new(-.3f, points[0].Y));
        return new Outline(points, round);
    }

    /// <summary>Returns half the width of a screen, at a position on the roof's line where the pillar has the given width.</summary>
    private static float EdgeAt(BodyForm form, double place, double pillar)
    {
        double x = .5, z = place;
        for (var i = 0; i < 24; i++)
        {
            z += place - form.RoofPlace(x, z);
            var edge = form.CabinWidth(form.RoofHeight(place, x), z) - pillar;
            x += .6 * (edge - x);
        }
        return (float)x;
    }

    private static void CutSideWindow(BodyBuilder body, GlassPlan glass)
    {
        var form = body.Form;
        var side = glass.Side;

        // The window begins where roof line and belt meet at the foot of the front pillar.
        double front = side.Rear.Y;
        while (front < 2 && TopAt(form, front, side.Top) > Belt(form, front) + .004) front += .005;

        const int steps = 9;
        var points = new List<Vector2>();
        for (var i = 0; i <= steps; i++)
        {
            var z = Smooth.Mix(front, side.Rear.Y, i / (double)steps);
            points.Add(new((float)z, (float)TopAt(form, z, side.Top)));
        }
        for (var i = 0; i < steps; i++)
        {
            var z = Smooth.Mix(side.Rear.X, front, i / (double)steps);
            points.Add(new((float)z, (float)Belt(form, z)));
        }
        var outline = new Outline(points, side.Round);
        Glaze(body, View.Through, outline, WindowRim, glass.Trim);

        foreach (var pillar in side.Pillars)
        {
            var (z, half, lean) = (pillar[0], pillar[1] / 2, pillar[2]);
            float low = outline.Min.Y - .01f, high = outline.Max.Y + .01f;
            Vector2[] strip = [new(z - half, low), new(z + half, low), new(z + half + lean, high), new(z - half + lean, high)];
            body.Recolour(View.Through, new Outline(strip), Finish.Black, f => f.Finish == Finish.Glass);
        }
    }

    private static double Belt(BodyForm form, double z) => form.Shoulder(z) + OverBelt;

    /// <summary>Returns the height on the cabin's side that is <paramref name="below"/> under the roof.</summary>
    private static double TopAt(BodyForm form, double z, double below)
    {
        double low = form.Shoulder(z) - .2, high = 1.8;
        for (var i = 0; i < 24; i++)
        {
            var y = (low + high) / 2;
            form.At(form.CabinWidth(y, z), y, z, out var t);
            if (t.Roof < -below) low = y;
            else high = y;
        }
        return low;
    }
}
