using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>A box with random contents.</summary>
public sealed class ShopBox : BaseBalance
{
    /// <summary>How many entries are drawn; none comes twice.</summary>
    public int Count { get; set; }
}

public sealed class ShopBoxEntry : BaseBalance
{
    public string Box { get; set; } = null!;
    public Gift[] Gives { get; set; } = [];

    /// <summary>The drop weight, relative to the sum of all entries in the box.</summary>
    public int Weight { get; set; }

    protected override void Import()
    {
        base.Import();
        Gives = this.ImportGifts(nameof(Gives));
    }
}
