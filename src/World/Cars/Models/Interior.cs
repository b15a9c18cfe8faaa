using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Adds what is visible through the glass: seats, dashboard and steering wheel above a dark floor.</summary>
internal static class Interior
{
    public const float SeatSide = .37f;

    public static void Add(BodyBuilder body)
    {
        var plan = body.Car.Interior;
        var seats = body.Half(BodyPart.Shell, Finish.Seat);
        AddSeat(seats, SeatSide, plan.Y, plan.Seat, .25f);
        if (plan.Rear != 0) AddSeat(seats, .32f, plan.Y + .06f, plan.Rear, .30f);

        var form = body.Form;
        var top = (float)form.Shoulder(plan.Dash) - .03f;
        var half = (float)form.CabinWidth(top, plan.Dash) - .02f;
        Vector3[] Across(float x) =>
        [
            Under(x, 2, plan.Dash + .38f, .004f), Under(x, top, plan.Dash + .30f), Under(x, top + .015f, plan.Dash + .06f), Under(x, top - .03f, plan.Dash - .03f),
            Under(x, top - .22f, plan.Dash), Under(x, top - .30f, plan.Dash + .2f),
        ];

        // The cowl of a low car lies below the top of its dashboard.
        Vector3 Under(float x, float y, float z, float gap = .035f) =>
            new(x, Math.Min(y, (form.Raycast(new(x, 2, z), -Vector3.UnitY)?.Y ?? y) - gap), z);
        Loft.Add(body.Half(BodyPart.Shell, Finish.Lining), [Across(0), Across(half)], Finish.Lining);

        // A shelf and a wall behind the seats, which hide the backs of the lamps from a view through the rear window.
        var wall = (plan.Rear != 0 ? plan.Rear : plan.Seat) - .56f;
        var shelf = (float)Math.Max(form.Shoulder(wall), form.Shoulder(body.Car.RearAxle)) - .05f;
        Vector3[] Behind(float x)
        {
            var front = new Vector3(x, shelf, wall);
            return [form.RaycastFromInside(front, -Vector3.UnitZ) + .015f * Vector3.UnitZ, front, new(x, plan.Y, wall + .04f)];
        }
        var side = (float)(shelf < form.Shoulder(wall) ? form.BodyWidth(shelf, wall) - .07 : form.CabinWidth(shelf, wall) - .03);
        Loft.Add(body.Half(BodyPart.Shell, Finish.Lining), [Behind(0), Behind(.5f * side), Behind(.8f * side), Behind(side)], Finish.Lining,
            open: true, facing: new(0, 1, .5f));

        var wheel = body.Whole(BodyPart.Shell, Finish.Seat);
        var axis = Vector3.Normalize(new Vector3(0, .42f, -1));
        var hub = new Vector3(-SeatSide, top + .01f, plan.Dash - .13f);
        var rim = Enumerable.Range(0, 6).Select(i => MathF.SinCos(i * MathF.Tau / 6))
            .Select(a => new Vector2(.014f * a.Sin, .172f + .014f * a.Cos)).ToArray();
        Loft.Turn(wheel, hub, axis, rim, Finish.Seat, 24, closedProfile: true);
        Loft.RoundedBox(wheel, hub, new(.155f, .02f, .012f), .5f, Finish.Seat, around: 8, along: 4);
        Loft.Turn(wheel, hub, axis, [new(-.10f, .03f), new(.01f, .05f), new(.015f, .001f)], Finish.Seat, 10);

        AddFloor(body);
    }

    private static void AddSeat(ModelMesh mesh, float x, float floor, float z, float half)
    {
        var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -.36f);
        Loft.RoundedBox(mesh, new(x, floor + .13f, z + .10f), new(half, .08f, .26f), .5f, Finish.Seat, around: 12, along: 6);
        Loft.RoundedBox(mesh, new(x, floor + .44f, z - .26f), new(half * .94f, .33f, .07f), .5f, Finish.Seat, lean, 12, 6);
        Loft.RoundedBox(mesh, new(x, floor + .80f, z - .39f), new(half * .5f, .085f, .045f), .6f, Finish.Seat, lean, 10, 5);
    }

    /// <summary>Closes the body from below, because wet asphalt reflects it.</summary>
    private static void AddFloor(BodyBuilder body)
    {
        const int steps = 16;
        var form = body.Form;
        var mesh = body.Half(BodyPart.Shell, Finish.Underbody);
        Vector3[] middle = new Vector3[steps + 1], side = new Vector3[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var z = (float)Smooth.Mix(form.TailEnd + .25, form.NoseEnd - .25, i / (double)steps);
            var y = (float)form.Sill(z) + .012f;
            middle[i] = new(0, y, z);
            side[i] = new(.56f, y, z);
        }
        Loft.Add(mesh, [middle, side], Finish.Underbody, open: true, facing: -Vector3.UnitY);
    }
}
