using QVX.Race;
using QVX.Sound;
using Vantra;
using Vyro;

namespace QVX.Presentation;

/// <summary>Creates the physics of every car, for example "Physics/mizara_kado".</summary>
internal static class PhysicsTemplates
{
    /// <summary>The position of the template is the offset of the body on the car.</summary>
    [AddressFamily("Physics/")]
    private static SceneObject? Make(string address)
    {
        if (address.Split('/') is not ["Physics", var asset] || CarSource.Of(asset) is not { } source) return null;
        var root = new SceneObject(asset)
        {
            new VYROCar { Description = source.Physics.CarDesc },
            new CarRpmInterpolator(),
            new CarSoundMixer { SoundBank = CarBank.Of(asset), BaseInfo = CarSoundMixerInfo.Common, SpecificSounds = CarSoundMixerInfo.EnginesOf(asset) },
            new CarBurnoutSettings { MaxFrictionBoost = BurnoutReplay.MaxGrip },
        };
        root.Transform.LocalPosition = source.BodyOffset;
        return root;
    }
}
