namespace QVX.Nft;

/// <summary>The states of a token on its blockchain.</summary>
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
