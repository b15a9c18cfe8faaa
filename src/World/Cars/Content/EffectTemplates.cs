using System.Numerics;
using Q2X.Dealer;
using QVX.Customizer;
using QVX.Presentation.Models;
using QVX.Race;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>Creates the objects that are attached to every car: shadow, smoke, flames, the driver.</summary>
internal static class EffectTemplates
{
    private static readonly Color SmokeWhite = new(.85f, .87f, .92f, .34f), FlameBlue = new(.25f, .45f, 3.2f), FlameOrange = new(3.4f, 1.1f, .2f);

    private static readonly Curve Grow = Curve.Linear((0, .14f), (.12f, .34f), (.4f, .7f), (1, 1)), Fade = Curve.Linear((0, 0), (.12f, 1), (.5f, .55f), (1, 0));
    private static readonly Curve Shrink = Curve.Linear((0, 1), (1, .3f));

    [Address("CarVfx/CarShadow")]
    private static SceneObject CarShadow() => new("CarShadow")
    {
        new MeshRenderer { Material = new("Q2Z/Cars/GroundShadow") }, new CarGroundShadow(),
    };

    [Address("CarVfx/CarUnderGlow")]
    private static SceneObject CarUnderglow() => new("CarUnderGlow")
    {
        new MeshRenderer { Material = new("Cars/GroundLight") }, new CarUnderglow(),
    };

    [Address("CarVfx/WheelSkidmark")]
    private static Material WheelSkidmark => new("Cars/Skidmark");

    // Wheels on the left are turned by 180 degrees, so their smoke needs a different direction.
    [Address("CarVfx/SmokeOnStartLeft")] private static SceneObject SmokeLeft() => WheelSmoke("SmokeOnStartLeft", backwards: 0);
    [Address("CarVfx/SmokeOnStartRight")] private static SceneObject SmokeRight() => WheelSmoke("SmokeOnStartRight", backwards: 180);

    private static SceneObject WheelSmoke(string name, float backwards)
    {
        var ring = new ParticleSystem
        {
            Material = new("World/Smoke"), PlaysAtStart = false, StartColor = SmokeWhite.WithAlpha(.16f), Rate = 28, MaxParticles = 50,
            StartLifetime = new(.5f, 1.1f), StartSpeed = new(.4f, 1.4f), StartSize = new(.35f, .65f), Radius = .26f, Angle = 80,
            Lift = 1.3f, Drag = 2, Spin = new(-40, 40), SizeOverLife = Grow, AlphaOverLife = Fade,
        };
        var tail = new ParticleSystem
        {
            Material = new("World/Smoke"), PlaysAtStart = false, StartColor = SmokeWhite.WithAlpha(.27f), Rate = 21, MaxParticles = 92,
            StartLifetime = new(2.2f, 4.2f), StartSpeed = new(3.5f, 9), StartSize = new(1, 2.3f), Radius = .12f, Angle = 13,
            Lift = .55f, Drag = 1.9f, Spin = new(-30, 30), SizeOverLife = Grow, AlphaOverLife = Fade,
        };
        var fx = new SceneObject("smoke")
        {
            new SceneObject("ring") { ring, new QualityMaxParticlesSetter { ChosenQualityLevel = QualityLevel.Low, MaxParticleCount = 34 } },
            new SceneObject("tail") { tail, new QualityMaxParticlesSetter { ChosenQualityLevel = QualityLevel.Low, MaxParticleCount = 62 } },
            new ControlSmoke { SmokeRing = ring, SmokeTail = tail },
        };
        ring.Transform.LocalPosition = tail.Transform.LocalPosition = new(0, -.24f, 0);
        ring.Transform.LocalEulerAngles = new(-60, backwards, 0);
        tail.Transform.LocalEulerAngles = new(-3, backwards, 0);
        return new(name) { fx, new SmokeOnStart { FxRoot = fx } };
    }

    /// <summary>Creates smoke behind the rear wheels of a car that faces +z.</summary>
    [Address("CarVfx/GarageSmoke")]
    private static SceneObject GarageSmoke()
    {
        var machine = new SceneObject("smoke machine") { new GarageSmokeMachine() };
        foreach (var side in (float[])[-.78f, .78f])
        {
            var smoke = new SceneObject("smoke", active: false)
            {
                new ParticleSystem
                {
                    Material = new("World/Smoke"), PlaysAtStart = false, StartColor = SmokeWhite, Rate = 34, MaxParticles = 120,
                    StartLifetime = new(1.6f, 3), StartSpeed = new(.5f, 1.8f), StartSize = new(.5f, 1.1f), Radius = .14f, Angle = 34,
                    Lift = .35f, Drag = .9f, Spin = new(-30, 30), SizeOverLife = Grow, AlphaOverLife = Fade,
                },
            };
            smoke.Transform.LocalPosition = new(side, .12f, -1.6f);
            smoke.Transform.LocalEulerAngles = new(-14, 180, 0);
            machine.Add(smoke);
        }
        return machine;
    }

    [Address("CarVfx/smoke_hood")]
    private static SceneObject HoodSmoke()
    {
        var smoke = new SceneObject("smoke_hood")
        {
            new ParticleSystem
            {
                Material = new("World/Smoke"), StartColor = new(.25f, .25f, .28f, .5f), Rate = 24, MaxParticles = 80,
                StartLifetime = new(1.5f, 2.8f), StartSpeed = new(.4f, .9f), StartSize = new(.4f, .9f), Radius = .35f, Angle = 20,
                Lift = .8f, Drag = .5f, Spin = new(-25, 25), SizeOverLife = Grow, AlphaOverLife = Fade,
            },
        };
        smoke.Transform.LocalEulerAngles = new(-90, 0, 0);
        return smoke;
    }

    [Address("CarVfx/VfxExhaustFire")]
    private static SceneObject ExhaustFire()
    {
        var flame = new ParticleSystem
        {
            Material = new("World/Flame"), PlaysAtStart = false, IsLooping = false, Duration = .06f, Rate = 240, MaxParticles = 60,
            StartColor = FlameOrange, StartLifetime = new(.05f, .09f), StartSpeed = new(3, 6), StartSize = new(.065f, .1f), Radius = .015f,
            Angle = 6, InheritedMovement = 1, SizeOverLife = Shrink,
        };
        return Backwards("VfxExhaustFire", flame, new VfxExhaustFire { Emitters = [flame] });
    }

    [Address("CarVfx/VfxNitro")]
    private static SceneObject Nitro()
    {
        var flame = NitroFlame(rate: 520, speed: 6, size: .085f, alpha: .4f);
        var trail = new Trail { Material = new("World/Trail"), IsEmitting = false, Seconds = .045f, Width = .06f, Color = FlameBlue };
        return Backwards("VfxNitro", flame, new VfxNitro { Emitters = [flame], Trail = trail, SwitchToTrail = true }, trail);
    }

    [Address("CarVfx/VfxNitroFront")]
    private static SceneObject NitroFront()
    {
        var flame = NitroFlame(rate: 60, speed: 2, size: .03f);
        return Backwards("VfxNitroFront", flame, new VfxNitro { Emitters = [flame] });
    }

    private static ParticleSystem NitroFlame(float rate, float speed, float size, float alpha = 1) => new()
    {
        Material = new("World/Flame"), PlaysAtStart = false, Rate = rate, MaxParticles = 60, StartColor = FlameBlue.WithAlpha(alpha),
        StartLifetime = new(.02f, .045f), StartSpeed = new(speed * .6f, speed), StartSize = new(size * .7f, size), Radius = .015f, Angle = 5,
        InheritedMovement = .95f, SizeOverLife = Shrink,
    };

    private static SceneObject Backwards(string name, ParticleSystem flame, params ReadOnlySpan<Component> more)
    {
        var emitter = new SceneObject("flame") { flame };
        emitter.Transform.LocalEulerAngles = new(0, 180, 0);
        var root = new SceneObject(name) { emitter };
        foreach (var component in more) root.Add(component);
        return root;
    }

    [Address("CarVfx/Driver")]
    private static SceneObject Driver()
    {
        var suit = new Material("Q2Z/Cars/CarPart") { Name = "suit" };
        suit.Values.Set("_SecondColor", Color.Parse("#1B2230"));
        suit.Values.Set("_StripeColor", Color.Parse("#E8E9EC"));
        var head = Piece("head", DriverModeler.Head(), DriverModeler.Neck);
        var hands = Piece("hands", DriverModeler.Gloves(), DriverModeler.Hands);
        return new("Driver")
        {
            Piece("body", DriverModeler.Body(), Vector3.Zero), head, hands,
            new DriverAnimationController { Head = head.Transform, Hands = hands.Transform },
        };

        SceneObject Piece(string name, ModelMesh mesh, Vector3 place)
        {
            var piece = new SceneObject(name) { new MeshRenderer { Mesh = mesh.ToMesh(name), Material = suit } };
            piece.Transform.LocalPosition = place;
            return piece;
        }
    }
}
