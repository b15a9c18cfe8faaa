using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Extensions;

public static class CollectionExtensions
{
    /// <summary>Adds each range to the first one of the same item, or appends it.</summary>
    public static void Merge(this List<ItemRange>? ranges, IEnumerable<ItemRange>? other)
    {
        if (ranges is null || other is null) return;
        foreach (var range in other)
        {
            var index = ranges.FindIndex(present => ReferenceEquals(present.Item, range.Item));
            if (index < 0) ranges.Add(range);
            else ranges[index] = ranges[index].Add(range.MinValue, range.MaxValue);
        }
    }
}
