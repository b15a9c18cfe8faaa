using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Sound;
using Vantra;
using Vyro;

namespace QVX.Customizer;

public sealed partial class CarBuilder
{
    /// <summary>A built car, which the caller must destroy.</summary>
    public sealed class CarData
    {
        public required string AssetName { get; init; }

        /// <summary>The visible model; null after <see cref="Destroy"/>.</summary>
        public CarGeometry? Geometry { get; internal set; }

        /// <summary>The transform that moves the car: the physics object, or the model of a car without physics.</summary>
        public Transform? Root { get; internal set; }

        /// <summary>Null for a car without physics, as are <see cref="Interpolation"/> and <see cref="BurnoutSettings"/>.</summary>
        public VYROCar? Vyro { get; internal set; }
        public InterpolationVyro? Interpolation { get; internal set; }
        public CarBurnoutSettings? BurnoutSettings { get; internal set; }

        /// <summary>Null unless the builder was asked for it.</summary>
        public CarRpmInterpolator? RPM { get; internal set; }

        /// <summary>Null for a car that was built without sound.</summary>
        public CarSoundMixer? Sound { get; internal set; }

        public CarMaterialCustomizer? MaterialCustomizer { get; internal set; }
        public CarCustomizer? Customizer { get; internal set; }

        /// <summary>Front left, front right, rear left, rear right, in car space.</summary>
        public Vector3[] WheelsPositions { get; internal set; } = [];

        /// <summary>Inactive until the car breaks down.</summary>
        public SceneObject? CrashSmoke { get; internal set; }
        public CarShaker? Shaker { get; internal set; }
        public List<VfxNitro> VfxNitro { get; internal set; } = [];
        public List<VfxExhaustFire> VfxExhaustFire { get; internal set; } = [];
        public DriverAnimationController? Driver { get; internal set; }

        /// <summary>Distance that the simulated car has covered, in metres.</summary>
        public float PositionOnTrack => Vyro!.CommonCar.Position.X;

        /// <summary>Centre of the visible front axle at the last <see cref="UpdateFx"/>.</summary>
        public Vector3 FrontLocatorPosition { get; set; }

        /// <summary>Updates the visible car after its player has changed its look.</summary>
        public void Refresh(CarState carState, CarUnderglowLightProbesApplier? lights = null)
        {
            var (customizer, geometry, paints) = (Customizer!, Geometry!, MaterialCustomizer!);
            customizer.Refresh(carState);
            geometry.ReSetupParts(customizer.InstalledParts);
            paints.Refresh(geometry, customizer.Parts, customizer.Decals);
            geometry.SetupMaterials(paints.Materials, paints.UniqueMaterials, customizer.Parts);
            geometry.SetupPlate(customizer.PlateOwner);
            geometry.SetupWheelsRimPrefab(customizer.Wheels.Prefab);
            geometry.SetupUnderglow(customizer.UnderglowColor, lights);
        }

        /// <summary>Updates flames and sound. Called once a frame, after everything has moved.</summary>
        public void UpdateFx()
        {
            if (Geometry.Exists()) FrontLocatorPosition = Geometry.FrontLocator!.Position;
            if (!Vyro.Exists()) return;
            var (nitro, fire) = (Vyro.IsNitroActive, Vyro.IsExhaustShooting);
            foreach (var flame in VfxNitro) flame.UpdateNitro(nitro);
            foreach (var flame in VfxExhaustFire) flame.UpdateFire(fire);
            Sound?.LateTickFull(nitro);
        }

        /// <summary>Places the car at a fixed pose, for example on a platform or at the end of a race.</summary>
        public void SetupToTransform(Transform point, float steerAngle, bool prewarm, bool allowWheelRotation)
        {
            if (Vyro is null || Root is null) throw new InvalidOperationException($"{AssetName} was built without physics.");
            Vyro.CommonCar.PhysCar.DisableAlignPlane();
            Root.SetPose(point.Position, point.Rotation);
            Vyro.SetRigidbody();
            Vyro.SetSteerAndUpdateWheelsAngle(steerAngle);
            Vyro.AllowWheelRotation = allowWheelRotation;
            // The tyres may still slide; their marks must not continue from the old place.
            foreach (var tyre in Root.Object.GetAllBelow<WheelSkidMark>(includeInactive: true)) tyre.LastEdge = null;
            Interpolation!.Enabled = false;
            if (prewarm) Vyro.PrewarmPhysics(PrewarmSteps);
        }

        public void Destroy()
        {
            if (Root.Exists())
            {
                Root.Object.DestroyNow();
                (Root, Geometry) = (null, null);
            }
            MaterialCustomizer?.Release();
        }
    }
}
