using QVX.Cloud.Shared.Orvane;

namespace QVX.Nft;

public static class CommonData
{
    public enum Rarity
    {
        None = 0,
        Common = 1,
        Rare = 2,
        Epic = 3,
        Orvane = 4,
        Legendary = 5,
    }

    /// <summary>Returns the rarity of a token; None if its name does not match exactly.</summary>
    public static Rarity GetRarity(OrvaneTokenMetadata meta)
    {
        var name = string.IsNullOrEmpty(meta.Rarity) ? meta.NormalRarity : meta.Rarity;
        return Array.Find(Enum.GetValues<Rarity>(), rarity => rarity.ToString() == name);
    }
}

public static class SparkPlugData
{
    public const string SparkItemClass = "Spark Plug";
    public const string SparkModifierType = "Modifier";

    public static bool IsSpark(OrvaneItem item) => item.ItemClass == SparkItemClass;
    public static bool IsModifier(OrvaneTokenMetadata meta) => meta.Type == SparkModifierType;
}
