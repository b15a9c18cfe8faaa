namespace QVX.UI;

/// <summary>The row of a collectible car in a list with several kinds of collectibles; its contents are placed on it.</summary>
public sealed class NFTCarItemView : UIItemPool;
