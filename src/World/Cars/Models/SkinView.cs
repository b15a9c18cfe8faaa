using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Projects the skin into each flat view, and tells which of its faces are visible there.</summary>
internal sealed class SkinView(BodyForm form, Skin skin)
{
    public Vector2 Flatten(View view, in SkinPoint point)
    {
        var p = point.Position;
        return view switch
        {
            View.Side or View.Through => new(p.Z, p.Y),
            View.Top or View.Plan => new(p.X, p.Z),
            View.Front or View.Band => new(point.Round, p.Y),
            View.Rear => new(skin.Length - point.Round, p.Y),
            View.Face or View.Back => new(p.X, p.Y),
            View.Cabin => new(p.X, (float)form.RoofLength(form.RoofPlace(p.X, p.Z))),
            _ => throw new ArgumentOutOfRangeException(nameof(view), view, null),
        };
    }

    public bool Shows(View view, in SkinFace face)
    {
        SkinPoint a = skin.Points[face.A], b = skin.Points[face.B], c = skin.Points[face.C];
        var normal = Vector3.Normalize(a.Normal + b.Normal + c.Normal);
        var middle = (a.Position + b.Position + c.Position) / 3;
        return Shows(view, middle, normal, (a.Round + b.Round + c.Round) / 3, face.IsCabin);
    }

    public bool Shows(View view, Vector3 p, Vector3 normal, float round, bool isCabin) => view switch
    {
        View.Side => !isCabin && (normal.X > .25f || p.X > form.CabinWidth(p.Y, p.Z) - .04),
        View.Top => !isCabin && normal.Y > .3f,
        View.Plan => normal.Y > .3f,
        View.Front => !isCabin && normal.Y < .9f && round < skin.Length / 2,
        View.Rear => !isCabin && normal.Y < .9f && round > skin.Length / 2,
        View.Band => !isCabin && normal.Y < .9f,
        View.Face => !isCabin && p.Z > 0 && normal.Z > .05f,
        View.Back => !isCabin && p.Z < 0 && normal.Z < -.05f,
        View.Cabin => isCabin,
        View.Through => !isCabin || normal.X > .3f,
        _ => false,
    };
}
