namespace Vantra.Ui;

/// <summary>Distributes the free space along a row or column to the children that grow.</summary>
internal static class Growth
{
    public static float[] Share(List<RectTransform> items, List<float> lengths, float room, float spacing)
    {
        var shares = items.ConvertAll(item => item.Get<LayoutElement>()?.Grows ?? 0);
        var free = room - lengths.Sum() - spacing * Math.Max(0, items.Count - 1);
        var all = shares.Sum();
        if (free <= 0 || all <= 0) return [.. lengths];
        return [.. lengths.Select((length, i) => length + free * shares[i] / all)];
    }
}
