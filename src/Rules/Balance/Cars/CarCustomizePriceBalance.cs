namespace QVX.SerializationData.Balance.Impl;

/// <summary>The price of one variant of one part for the cars of a class. A variant without a price is not for sale.</summary>
public sealed class CarCustomizePriceBalance : BaseBalance
{
    public CarClassBalance CarClass { get; set; } = null!;
    public CustomizationPart CustomizationPart { get; set; }

    /// <summary>A variant's letter, a paint finish, the name of a rim record, "Stock", or empty for any colour.</summary>
    public string CustomizationVariantName { get; set; } = null!;

    public ItemAmount Price { get; set; } = ItemAmount.None;
    public TimeSpan InstallTime { get; set; }

    /// <summary>Returns the price in a workshop with its own factors for cost and time.</summary>
    public CarCustomizePriceBalance CopyWithModifiers(float costModifier, float timeModifier) => new()
    {
        Name = Name,
        CarClass = CarClass,
        CustomizationPart = CustomizationPart,
        CustomizationVariantName = CustomizationVariantName,
        Price = Price.Multiply(costModifier),
        // Single precision everywhere; otherwise client and server would disagree on when a job ends.
        InstallTime = new TimeSpan((long)((float)InstallTime.Ticks * timeModifier)),
    };
}

public sealed class CarCustomizeRimBalance : BaseBalance
{
    public BrandBalance Brand { get; set; } = null!;

    /// <summary>The name of the rim's model, by which owned cars refer to the rim.</summary>
    public string Template { get; set; } = null!;

    /// <summary>Only cars whose edition contains this text offer the rim; all cars if it is empty.</summary>
    public string? Edition { get; set; }

    /// <summary>Asset names of the cars that do not offer the rim.</summary>
    public List<string> HiddenInCars { get; set; } = [];
}
