using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI;

internal static class ItemFormats
{
    extension(Item item)
    {
        /// <summary>How amounts of it are written.</summary>
        public string AmountFormat => item.Dividable ? "F2" : "F0";
    }
}
