using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

internal sealed class OwnWorkshop(PlayerRequest request) : IWorkshop
{
    public WorkshopTerms Terms
    {
        get
        {
            var balance = request.Balance.PersonalWorkshop;
            return new(balance.UpgradeSlotMaxUpgrade, balance.DefaultCustomizeTime, _ => new Modifiers());
        }
    }

    public List<WorkshopSlot> GetSlots()
    {
        var balance = request.Balance.PersonalWorkshop;
        return WorkshopSlots.Build(WorkshopType.UserWorkshop, request.Record.Slots.WhereHeld(request), request.Now,
            (WorkshopSlotType.Upgrade, balance.DefaultWorkshopUpgradeSlots),
            (WorkshopSlotType.Maintenance, balance.DefaultWorkshopMaintenanceSlots),
            (WorkshopSlotType.Customization, balance.DefaultWorkshopCustomizeSlots));
    }

    public bool TryHold(WorkshopSlot slot)
    {
        Free(slot.SlotId!);
        request.Record.Slots.Add(slot);
        return true;
    }

    public void Free(string slotId)
    {
        request.Record.Slots.RemoveAll(slot => slot.SlotId == slotId);
        request.Save();
    }
}
