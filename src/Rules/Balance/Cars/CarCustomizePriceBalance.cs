namespace QVX.SerializationData.Balance.Impl;

/// <summary>What one variant of one part costs for the cars of a class. A variant without a price is not for sale.</summary>
public sealed class CarCustomizePriceBalance : BaseBalance
{
    public CarClassBalance CarClass { get; set; } = null!;
    public CustomizationPart CustomizationPart { get; set; }

    /// <summary>A variant's letter, a paint finish, the name of a rim record, "Stock", or empty for any colour.</summary>
    public string CustomizationVariantName { get; set; } = null!;

    public ItemAmount Price { get; set; } = ItemAmount.None;
    public TimeSpan InstallTime { get; set; }

    /// <summary>The price in a workshop that works cheaper or faster.</summary>
    public CarCustomizePriceBalance CopyWithModifiers(float costModifier, float timeModifier) => new()
    {
        Name = Name,
        CarClass = CarClass,
        CustomizationPart = CustomizationPart,
        CustomizationVariantName = CustomizationVariantName,
        Price = Price.Multiply(costModifier),
        // In single precision on every side, or client and server would disagree about the moment that a job ends.
        InstallTime = new TimeSpan((long)((float)InstallTime.Ticks * timeModifier)),
    };
}

public sealed class CarCustomizeRimBalance : BaseBalance
{
    public BrandBalance Brand { get; set; } = null!;

    /// <summary>Names the rim's model; owned cars refer to the rim by it.</summary>
    public string Template { get; set; } = null!;

    /// <summary>Offered only to cars whose edition contains this; to all when empty.</summary>
    public string? Edition { get; set; }

    /// <summary>Asset names of the cars that do not offer the rim.</summary>
    public List<string> HiddenInCars { get; set; } = [];
}
