namespace QVX.UI;

/// <summary>A collector's car among the rows of a list with several kinds of pieces; what it shows is placed on it.</summary>
public sealed class NFTCarItemView : UIItemPool;
