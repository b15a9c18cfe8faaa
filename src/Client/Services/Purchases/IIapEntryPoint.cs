using QVX.IAP;

namespace QVX.IAP
{
    /// <summary>Purchases for real money in the platform's store.</summary>
    public interface IIapEntryPoint
    {
        /// <summary>Whether the store's products are loaded.</summary>
        bool IsReady { get; }

        /// <summary>Returns true when the back end has confirmed the purchase and granted the items.</summary>
        /// <param name="name">Name of the purchase's record.</param>
        Task<bool> Purchase(string name);

        /// <summary>Returns null for a product that the store does not know.</summary>
        InAppPurchaseItem? GetIapItem(string name);
        bool IapItemExist(string name);

        /// <summary>Restores purchases made on another device.</summary>
        Task<bool> Restore();
    }
}

namespace QVX
{
    public static partial class Services
    {
        public static IIapEntryPoint Purchases => GetOrCreate<IIapEntryPoint, NoPurchases>();
    }
}
