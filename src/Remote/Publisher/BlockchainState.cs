namespace QVX.Nft;

/// <summary>Where a token stands on its chain.</summary>
public static class BlockchainState
{
    public const string None = "None";
    public const string Mintable = "Mintable";
    public const string Issued = "Issued";
    public const string Transferred = "Transferred";
    public const string Listed = "Listed";
    public const string ListingClosed = "ListingClosed";
    public const string Failed = "Failed";
    public const string BurnRequested = "BURN REQUESTED";
    public const string Burned = "Burned";
}
