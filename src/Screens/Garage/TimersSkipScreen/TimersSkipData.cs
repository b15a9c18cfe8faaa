using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;

namespace QVX.UI.TimersScreen;

/// <summary>A car that is being worked on, and the bay that has it.</summary>
public sealed record TimersSkipData(WorkshopSlot Slot, CarStateObject CarStateObject, bool IsCurrentSelectedCar);
