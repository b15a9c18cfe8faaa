namespace QVX.Packing;

/// <summary>
/// Packs rectangles into a bin, for texture atlases. The free space is stored as its maximal rectangles,
/// which overlap; each placement splits those that it intersects.
/// </summary>
public sealed class UVPacker
{
    public enum FreeRectChoiceHeuristic
    {
        RectBestShortSideFit = 0,
        RectBestLongSideFit = 1,
        RectBestAreaFit = 2,
        RectBottomLeftRule = 3,
        RectContactPointRule = 4,
    }

    public UVPacker(float width, float height, bool rotations = true) => Init(width, height, rotations);

    public float binWidth { get; private set; }
    public float binHeight { get; private set; }

    /// <summary>Whether rectangles may be rotated by 90 degrees.</summary>
    public bool allowRotations { get; private set; }

    public List<UVRect> usedRectangles { get; } = [];
    public List<UVRect> freeRectangles { get; } = [];

    public void Init(float width, float height, bool rotations = true)
    {
        (binWidth, binHeight, allowRotations) = (width, height, rotations);
        usedRectangles.Clear();
        freeRectangles.Clear();
        freeRectangles.Add(new UVRect(0, 0, width, height));
    }

    public UVPacker Clone()
    {
        var clone = new UVPacker(binWidth, binHeight, allowRotations);
        clone.usedRectangles.AddRange(usedRectangles);
        clone.freeRectangles.Clear();
        clone.freeRectangles.AddRange(freeRectangles);
        return clone;
    }

    /// <returns>The placed rectangle, possibly rotated; an empty one when there is no room.</returns>
    public UVRect Insert(float width, float height, FreeRectChoiceHeuristic method)
    {
        var node = ScoreRect(width, height, method, out _, out _);
        if (node.Height != 0) PlaceRect(node);
        return node;
    }

    /// <summary>Inserts a rectangle, doubling the bin's size until it fits.</summary>
    /// <param name="padding">Free space to the right of it and above.</param>
    public UVRect InsertWGrow(float width, float height, FreeRectChoiceHeuristic method, float padding)
    {
        if (width <= 0 || height <= 0 || binWidth <= 0 || binHeight <= 0) return default;

        UVRect node;
        while ((node = Insert(width + padding, height + padding, method)).Height == 0)
        {
            var (oldWidth, oldHeight) = (binWidth, binHeight);
            Grow(2 * oldWidth, 2 * oldHeight);
            // Free rectangles only grow if they touch the old edges, so without these two, doubling might never make room.
            freeRectangles.Add(new UVRect(oldWidth, 0, oldWidth, binHeight));
            freeRectangles.Add(new UVRect(0, oldHeight, binWidth, oldHeight));
            PruneFreeList();
        }
        return node with { Width = node.Width - padding, Height = node.Height - padding };
    }

    /// <summary>Repeatedly places the rectangle that fits best. Those that do not fit stay in <paramref name="rects"/>.</summary>
    public void Insert(List<UVRect> rects, List<UVRect> dst, FreeRectChoiceHeuristic method)
    {
        dst.Clear();
        while (rects.Count > 0)
        {
            var best = Enumerable.Range(0, rects.Count)
                .Select(index => (Index: index, Node: ScoreRect(rects[index].Width, rects[index].Height, method, out var first, out var second), first, second))
                .MinBy(candidate => (candidate.first, candidate.second));
            if (best.Node.Height == 0) return;

            PlaceRect(best.Node);
            dst.Add(best.Node);
            rects.RemoveAt(best.Index);
        }
    }

    /// <summary>Returns the best position for a rectangle and its scores, of which lower is better. The second score breaks ties.</summary>
    public UVRect ScoreRect(float width, float height, FreeRectChoiceHeuristic method, out float score1, out float score2)
    {
        (score1, score2) = (float.MaxValue, float.MaxValue);
        var best = default(UVRect);
        foreach (var free in freeRectangles)
            for (var turned = 0; turned <= (allowRotations ? 1 : 0); turned++)
            {
                var node = turned == 0 ? new UVRect(free.X, free.Y, width, height) : new UVRect(free.X, free.Y, height, width);
                if (node.Width > free.Width || node.Height > free.Height) continue;

                var score = Score(node, free, method);
                if (score.CompareTo((score1, score2)) >= 0) continue;
                (score1, score2) = score;
                best = node;
            }
        return best;
    }

    public void PlaceRect(UVRect node)
    {
        var pieces = new List<UVRect>();
        freeRectangles.RemoveAll(free => SplitFreeNode(free, node, pieces));
        freeRectangles.AddRange(pieces);
        PruneFreeList();
        usedRectangles.Add(node);
    }

    /// <summary>Resizes the bin, and with it the free rectangles at its right and top edges.</summary>
    public void Grow(float width, float height)
    {
        for (var i = 0; i < freeRectangles.Count; i++)
        {
            var free = freeRectangles[i];
            freeRectangles[i] = free with
            {
                Width = Approximately(free.Right, binWidth) ? free.Width + width - binWidth : free.Width,
                Height = Approximately(free.Top, binHeight) ? free.Height + height - binHeight : free.Height,
            };
        }
        (binWidth, binHeight) = (width, height);
    }

    /// <summary>Shrinks the bin to the used area.</summary>
    public void ShrinkToFit(bool square)
    {
        (binWidth, binHeight) = (usedRectangles.Max(used => used.Right), usedRectangles.Max(used => used.Top));
        if (square) binWidth = binHeight = Math.Max(binWidth, binHeight);
    }

    /// <summary>Returns the used share of the bin's area.</summary>
    public float Occupancy() => usedRectangles.Sum(used => used.Width * used.Height) / (binWidth * binHeight);

    private (float, float) Score(UVRect node, UVRect free, FreeRectChoiceHeuristic method)
    {
        var (x, y) = (free.Width - node.Width, free.Height - node.Height);
        var (shorter, longer) = (Math.Min(x, y), Math.Max(x, y));
        return method switch
        {
            FreeRectChoiceHeuristic.RectBestShortSideFit => (shorter, longer),
            FreeRectChoiceHeuristic.RectBestLongSideFit => (longer, shorter),
            FreeRectChoiceHeuristic.RectBestAreaFit => (free.Width * free.Height - node.Width * node.Height, shorter),
            FreeRectChoiceHeuristic.RectBottomLeftRule => (node.Top, node.X),
            _ => (-ContactPofloatScoreNode(node), float.MaxValue),
        };
    }

    /// <summary>Returns the length of the edges that a rectangle would share with the bin and with other rectangles.</summary>
    private float ContactPofloatScoreNode(UVRect node)
    {
        var length = node.X == 0 || node.Right == binWidth ? node.Height : 0;
        if (node.Y == 0 || node.Top == binHeight) length += node.Width;
        foreach (var used in usedRectangles)
        {
            if (used.X == node.Right || used.Right == node.X) length += CommonfloatervalLength(used.Y, used.Top, node.Y, node.Top);
            if (used.Y == node.Top || used.Top == node.Y) length += CommonfloatervalLength(used.X, used.Right, node.X, node.Right);
        }
        return length;
    }

    private static float CommonfloatervalLength(float start, float end, float otherStart, float otherEnd) =>
        Math.Max(0, Math.Min(end, otherEnd) - Math.Max(start, otherStart));

    /// <summary>Adds the parts of a free rectangle around a used one to the pieces. Returns false when they do not intersect.</summary>
    private static bool SplitFreeNode(UVRect free, UVRect used, List<UVRect> pieces)
    {
        if (used.X >= free.Right || used.Right <= free.X || used.Y >= free.Top || used.Top <= free.Y) return false;

        if (used.Y > free.Y) pieces.Add(free with { Height = used.Y - free.Y });
        if (used.Top < free.Top) pieces.Add(free with { Y = used.Top, Height = free.Top - used.Top });
        if (used.X > free.X) pieces.Add(free with { Width = used.X - free.X });
        if (used.Right < free.Right) pieces.Add(free with { X = used.Right, Width = free.Right - used.Right });
        return true;
    }

    /// <summary>Removes free rectangles that others contain, and duplicates.</summary>
    private void PruneFreeList()
    {
        for (var i = freeRectangles.Count - 1; i >= 0; i--)
        {
            var free = freeRectangles[i];
            if (freeRectangles.Where((other, index) => index != i && free.IsContainedIn(other) && (index > i || free != other)).Any())
                freeRectangles.RemoveAt(i);
        }
    }

    private static bool Approximately(float a, float b) => Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}
