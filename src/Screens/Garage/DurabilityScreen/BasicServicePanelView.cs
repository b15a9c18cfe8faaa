using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The service for nothing, 436×316. Not every car is taken, and none in a club.</summary>
public sealed class BasicServicePanelView : ServicePanelView
{
    public SceneObject Build(float x, float y) => Build(Place.OnScreen(x, y, 436, 316), "lbl_service_basic", null, "lbl_service_free_btn", Place.At(38, 190, 360, 88));

    /// <param name="isMain">The player can have no better one.</param>
    public void Repaint(DurabilityScreenModel model, CarState car, bool isMain)
    {
        var context = Services.User.Game;
        var service = context.GameBalance.GetMaintenanceForType(MaintenanceType.Free);
        Object.SetActive(model is { MaintenanceType: MaintenanceType.None, IsFullDurability: false, IsFreeServiceAvailable: true } && MaintenanceHelper.CheckClassRestriction(car, service));
        var isAvailable = MaintenanceHelper.CanStartMaintenance(context, car, service);
        Show(model, MaintenanceType.Free, model.FreeMaintenanceDuration, isAvailable, isMain && isAvailable);
    }
}
