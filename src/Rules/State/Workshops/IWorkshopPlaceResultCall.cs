namespace QVX.Cloud.Shared.Workshop.Call;

/// <summary>The back end's answer to a request to start a job.</summary>
public interface IWorkshopPlaceResultCall
{
    /// <summary>All car slots of the workshop, as they are now.</summary>
    IReadOnlyCollection<WorkshopSlot> Slots { get; }

    WorkshopSlotPlaceResult PlaceResult { get; }
}
