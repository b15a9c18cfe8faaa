using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The free service, 436×316. It takes only some cars, and clubs do not offer it.</summary>
public sealed class BasicServicePanelView : ServicePanelView
{
    public SceneObject Build(float x, float y) => Build(Place.OnScreen(x, y, 436, 316), "lbl_service_basic", null, "lbl_service_free_btn", Place.At(38, 190, 360, 88));

    /// <param name="isMain">Whether this is the main offer, because the player cannot pay for the full service.</param>
    public void Repaint(DurabilityScreenModel model, CarState car, bool isMain)
    {
        var context = Services.User.Game;
        var service = context.GameBalance.GetMaintenanceForType(MaintenanceType.Free);
        Object.SetActive(model is { MaintenanceType: MaintenanceType.None, IsFullDurability: false, IsFreeServiceAvailable: true } && MaintenanceHelper.CheckClassRestriction(car, service));
        var isAvailable = MaintenanceHelper.CanStartMaintenance(context, car, service);
        Show(model, MaintenanceType.Free, model.FreeMaintenanceDuration, isAvailable, isMain && isAvailable);
    }
}
