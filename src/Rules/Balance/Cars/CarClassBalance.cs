using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>Cars that race each other, D to S.</summary>
public sealed class CarClassBalance : BaseBalance
{
    /// <summary>The letter of the class, which is shown without translation.</summary>
    public string TitleId { get; set; } = null!;

    /// <summary>From 1. Rewards for each class are listed in this order.</summary>
    public int Order { get; set; }

    public string Color { get; set; } = null!;
    [Column(null)] public Item DivisionCurrency { get; set; } = null!;

    protected override void Import()
    {
        base.Import();
        // Unlike other references, this one must not be empty.
        DivisionCurrency = Db.Get<Item>(this.ImportString(nameof(DivisionCurrency)) ?? "");
    }
}
