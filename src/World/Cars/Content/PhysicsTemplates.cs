using QVX.Race;
using QVX.Sound;
using Vantra;
using Vyro;

namespace QVX.Presentation;

/// <summary>The physical side of every car: "Physics/mizara_kado".</summary>
internal static class PhysicsTemplates
{
    /// <summary>The template's place tells where the body stands on the car.</summary>
    [AddressFamily("Physics/")]
    private static SceneObject? Make(string address)
    {
        if (address.Split('/') is not ["Physics", var asset] || CarSource.Of(asset) is not { } source) return null;
        var root = new SceneObject(asset)
        {
            new VYROCar { Description = source.Physics.CarDesc },
            new CarRpmInterpolator(),
            new CarSoundMixer { SoundBank = CarBank.Of(asset), BaseInfo = CarSoundMixerInfo.Common, SpecificSounds = CarSoundMixerInfo.EnginesOf(asset) },
            new CarBurnoutSettings { MaxFrictionBoost = BurnoutReplay.MostGrip },
        };
        root.Transform.LocalPosition = source.BodyOffset;
        return root;
    }
}
