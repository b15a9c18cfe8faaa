using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The full service and its price, 436×420.</summary>
public sealed class PremiumServicePanelView : ServicePanelView
{
    public UIPrice RepairPrice { get; } = new();

    public SceneObject Build(float x, float y) => Build(
        Place.OnScreen(x, y, 436, 420), "lbl_service_full", RepairPrice.Build(Place.At(28, 190, 380, 56), Style.Amount, Align.Center), "lbl_repair_btn", Place.At(38, 284, 360, 100));

    public void Repaint(DurabilityScreenModel model)
    {
        Object.SetActive(model is { MaintenanceType: MaintenanceType.None, IsFullDurability: false });
        RepairPrice.Display(model.MaintenanceCost);
        Show(model, MaintenanceType.Paid, model.PaidMaintenanceDuration, RepairPrice.IsAvailable, isMain: RepairPrice.IsAvailable);
    }
}
