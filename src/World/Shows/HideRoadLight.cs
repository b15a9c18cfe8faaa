using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Removes the light that a <see cref="ShownCar"/> throws on the road, for cars that face the start. The road's shader expects cars that
/// drive down the strip, and would draw the light on the wrong side.
/// </summary>
internal sealed class HideRoadLight : Component
{
    protected override void OnStart()
    {
        var presence = Get<ShownCar>()!.Car!.Geometry!.Object.Get<CarShaderData>()!;
        (presence.HeadLamps, presence.TailLamps) = (0, 0);
    }
}
