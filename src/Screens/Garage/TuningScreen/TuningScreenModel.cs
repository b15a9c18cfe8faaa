using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class TuningScreenModel
{
    /// <summary>Null when the player has lost the car meanwhile.</summary>
    public CarStateObject? Car { get; set; }
    public TuningType TuningType { get; set; }
    public TuningFinalDriveModel FinalDriveModel { get; set; } = null!;
    public TuningBalanceModel PowerTractionModel { get; set; } = null!;

    /// <summary>Without power while no nitro upgrade is in: there is nothing to tune then.</summary>
    public TuningBalanceModel TuningNitroModel { get; set; } = null!;

    /// <summary>Something is tried out that the car has not.</summary>
    public bool IsUnsaved { get; set; }

    /// <summary>The same of what is open, so that it can be taken back.</summary>
    public bool HasTrial { get; set; }

    public bool IsTabLocked(TuningType type) => type == TuningType.Nitro && TuningNitroModel.Power == 0;
}
