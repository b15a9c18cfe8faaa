using QVX.IAP;

namespace QVX.IAP
{
    /// <summary>Buys for real money in the platform's store.</summary>
    public interface IIapEntryPoint
    {
        /// <summary>Whether the store has answered.</summary>
        bool IsReady { get; }

        /// <summary>True when the back end has confirmed the purchase and given the goods.</summary>
        /// <param name="name">The purchase's record.</param>
        Task<bool> Purchase(string name);

        /// <summary>Null for a product that the store does not know.</summary>
        InAppPurchaseItem? GetIapItem(string name);
        bool IapItemExist(string name);

        /// <summary>Brings back what was bought on another device.</summary>
        Task<bool> Restore();
    }
}

namespace QVX
{
    public static partial class Services
    {
        public static IIapEntryPoint Purchases => GetOrTwin<IIapEntryPoint, NoPurchases>();
    }
}
