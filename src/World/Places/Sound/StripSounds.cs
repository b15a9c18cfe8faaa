using QVX.Render;
using QVX.Sound.Synthesis;
using Vantra;

namespace QVX.Sound;

/// <summary>Sounds that a car passes along the strip: the generator at the burnout area, and stands that cheer for a fast car.</summary>
public static class StripSounds
{
    private const float GeneratorX = -21, CheerKmh = 55;

    private static readonly float[] Stands = [96, 200, 304];

    public static SceneObject Create()
    {
        var group = new SceneObject("sounds") { new EnvironmentSoundGroup() };
        group.Add(Place("generator", GeneratorX, new()
        {
            Sounds = Ambience.Generator, Loop = true, PlayOnce = false, Distance = 30,
            VolumeBySpeed = Curve.Linear((0, 1), (60, .3f)), PitchBySpeed = Curve.Constant(1), VolumeByDistance = Curve.EaseInOut(0, 1, 1, 0),
        }));
        foreach (var x in Stands)
            group.Add(Place("stand", x, new()
            {
                Sounds = Ambience.Cheer, Distance = StripPlan.StandPeriod,
                VolumeBySpeed = Curve.Linear((CheerKmh, 0), (2 * CheerKmh, 1)), PitchBySpeed = Curve.Constant(1), VolumeByDistance = Curve.EaseInOut(0, 1, 1, .2f),
            }));
        return group;
    }

    private static SceneObject Place(string name, float x, EnvironmentSound sound)
    {
        var place = new SceneObject(name) { sound };
        place.Transform.LocalPosition = new(x, 2, 0);
        return place;
    }
}
