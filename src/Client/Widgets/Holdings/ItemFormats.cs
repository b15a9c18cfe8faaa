using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI;

internal static class ItemFormats
{
    extension(Item item)
    {
        /// <summary>Format string for amounts of the item.</summary>
        public string AmountFormat => item.Dividable ? "F2" : "F0";
    }
}
