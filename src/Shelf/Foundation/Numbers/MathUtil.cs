/*
 * Clamps projections to the segment, so DistanceToTrack measures to the nearer end once the
 * position lies beyond it.
 */
using System.Numerics;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>Points, segments and triangles in space.</summary>
public static class MathUtil
{
    /// <summary>Returns the point of a segment that is nearest to a position.</summary>
    public static Vector3 ProjectPointOntoLine(Vector3 startPosition, Vector3 finishPosition, Vector3 objectPosition)
    {
        Vector3 segment = finishPosition - startPosition;
        float squaredLength = segment.LengthSquared();
        // Without this, equal ends would give 0 / 0 below, which is NaN.
        if (squaredLength == 0)
            return startPosition;
        // From (0,0,0) to (4,0,0), a position with x = 3 gives 12 / 16 = 0.75.
        float share = Vector3.Dot(objectPosition - startPosition, segment) / squaredLength;
        return share <= 0 ? startPosition : share >= 1 ? finishPosition : startPosition + segment * share;
    }

    public static float DistanceToTrack(Vector3 startPosition, Vector3 finishPosition, Vector3 objectPosition) =>
        Vector3.Distance(ProjectPointOntoLine(startPosition, finishPosition, objectPosition), objectPosition);

    /// <summary>
    /// The cross product's length is the parallelogram's area, hence the half.
    /// </summary>
    public static float TriangleArea(Vector3 pa, Vector3 pb, Vector3 pc) =>
        Vector3.Cross(pb - pa, pc - pa).Length() / 2;
}
