using static System.Math;

namespace QVX.Presentation.Models;

/// <summary>
/// Adds mesh edges along every line where the form bends. An edge loop in the right place improves a highlight more than any number of
/// triangles.
/// </summary>
internal static class EdgeLoops
{
    public static Skin Add(BodyForm form, SculptedMesh mesh)
    {
        // The line between cabin and body comes first, because all later loops ask on which side of it a point lies.
        mesh.SplitAlong((_, in t) => t.Foot, isSeam: true);
        foreach (var side in (ReadOnlySpan<double>)[-.55, .55])
            mesh.SplitAlong((_, in t) => t.Blend > .01 ? t.Cabin - t.Body - side * t.Blend : double.NaN);

        foreach (var side in (ReadOnlySpan<double>)[-.5, 0, .5])
            mesh.SplitAlong((_, in t) => t.Edge < .13 && t.Body < t.Cabin + .01 && t.Top > -.12
                ? t.Top - Max(t.Flank, t.End) - side * t.Edge
                : double.NaN);

        foreach (var side in (ReadOnlySpan<double>)[-.45, 0, .45])
            mesh.SplitAlong((_, in t) => t.Cabin < t.Body + .005 ? t.Roof - t.Side - side * t.Rail : double.NaN);

        // The crest of the wings: bent twice within a hand's breadth.
        var (from, to) = form.Crest;
        foreach (var share in (ReadOnlySpan<double>)[.04, .35, .65, .96])
            mesh.SplitAlong((p, in t) => t.Top > -.05 && t.Flank < -.01 && t.Body < t.Cabin
                ? form.Across(p.X, p.Z) - Smooth.Mix(from, to, share)
                : double.NaN);

        foreach (var arch in (ReadOnlySpan<BodyForm.WheelArch>)[form.Front, form.Rear])
            foreach (var distance in (ReadOnlySpan<double>)[.002, .03, arch.Width / 2])
                mesh.SplitAlong((p, in t) => IsFlank(t) ? arch.Outside(p.Y, p.Z) - distance : double.NaN);

        foreach (var bump in form.SideBumps)
            foreach (var rim in (ReadOnlySpan<double>)[.25, .9])
                // The square root makes the value nearly linear, so that the first guess along an edge is close.
                mesh.SplitAlong((p, in t) => IsFlank(t) ? Sqrt(bump.Distance(p.Z, p.Y)) - Sqrt(rim) : double.NaN);

        foreach (var crease in form.Creases)
            foreach (var height in crease.Loops)
                mesh.SplitAlong((p, in t) => IsFlank(t) && crease.Reaches(p.Z)
                    ? crease.HeightOver(p.Y, p.Z) - height
                    : double.NaN);
        return mesh.Finish();
    }

    private static bool IsFlank(in BodyForm.Terms t) => t.Flank > -.03 && t.Body < t.Cabin + .005;
}
