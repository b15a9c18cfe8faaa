using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>Brightens the picture for a moment at each shift, and takes the colour out of its glow during nitro.</summary>
internal sealed class DrivingPostEffects : Component
{
    private const float Seconds = .3f, Flash = .16f, Washed = .45f;

    private float _nitro, _flash;
    private int _gear;

    [Authored] public required NitroSaturationEffect Nitro { get; init; }
    [Authored] public required GearExposureEffect Shift { get; init; }

    public static SceneObject Create()
    {
        NitroSaturationEffect nitro = new() { Animatable = true };
        GearExposureEffect shift = new() { Animatable = true };
        return new("drive light") { new DrivingPostEffects { Nitro = nitro, Shift = shift }, nitro, shift };
    }

    protected override void Update()
    {
        if (DragRace.Current is not { IsSetUp: true } race || race.DragRaceProvider.PlayerCar?.Vyro is not { } car) return;
        var step = GameTime.Delta / Seconds;
        _flash = car.Gear > _gear && _gear > 0 ? 1 : MathF.Max(0, _flash - step);
        _gear = car.Gear;
        _nitro = Maths.MoveTowards(_nitro, car.IsNitroActive ? 1 : 0, step);
        (Nitro.BlurSaturation, Shift.Exposure) = (Maths.Lerp(1, Washed, _nitro), Flash * _flash * _flash);
    }

    /// <summary>Shader globals keep their last values, even in the next scene.</summary>
    protected override void OnDisable()
    {
        Graphics.Globals.Set("_BlurSaturation", 1);
        Graphics.Globals.Set("_Exposure", 0);
    }
}
