namespace QVX.BackEnd;

internal static class Boxes
{
    /// <summary>Draws entries by weight, none of them twice.</summary>
    public static IEnumerable<ShopBoxEntry> Draw(ShopBox box, IEnumerable<ShopBoxEntry> entries, Random random)
    {
        var left = entries.Where(entry => entry.Box == box.Name).ToList();
        for (var i = 0; i < box.Count && left.Count > 0; i++)
        {
            var draw = random.Next(left.Sum(entry => entry.Weight));
            var drawn = left.First(entry => (draw -= entry.Weight) < 0);
            left.Remove(drawn);
            yield return drawn;
        }
    }
}
