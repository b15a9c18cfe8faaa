using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// For a <see cref="ShownCar"/> that stands on the strip with its nose to the start: the road expects cars that drive down
/// it, and would put their light on the wrong side.
/// </summary>
internal sealed class FacesTheStart : Component
{
    protected override void OnStart()
    {
        var presence = Get<ShownCar>()!.Car!.Geometry!.Object.Get<CarPresence>()!;
        (presence.HeadLamps, presence.TailLamps) = (0, 0);
    }
}
