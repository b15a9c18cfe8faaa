namespace QVX.Cloud.Shared.Workshop.Call;

/// <summary>The back end's answer to a job that was to be started.</summary>
public interface IWorkshopPlaceResultCall
{
    /// <summary>All car slots of the workshop, as they are now.</summary>
    IReadOnlyCollection<WorkshopSlot> Slots { get; }

    WorkshopSlotPlaceResult PlaceResult { get; }
}
