using FixMath;

namespace Vyro.Internal;

/// <summary>A road surface. The scene sets it in single precision; the physics reads the fixed-point copies.</summary>
public abstract class BaseRoadMaterial
{
    private float _rollFriction;
    private float _bumpMin;
    private float _bumpMax;
    private float _bumpScale;
    private float _friction;

    public abstract SurfaceType SurfaceType { get; }

    public Fix64 RollFriction { get; set; }
    public Fix64 BumpMin { get; set; }
    public Fix64 BumpMax { get; set; }
    public Fix64 BumpScale { get; set; }

    /// <summary>Scales the tyre's grip.</summary>
    public Fix64 Friction { get; set; }

    public float rollFriction
    {
        get => _rollFriction;
        set => RollFriction = (Fix64)(_rollFriction = value);
    }

    public float bumpMin
    {
        get => _bumpMin;
        set => BumpMin = (Fix64)(_bumpMin = value);
    }

    public float bumpMax
    {
        get => _bumpMax;
        set => BumpMax = (Fix64)(_bumpMax = value);
    }

    public float bumpScale
    {
        get => _bumpScale;
        set => BumpScale = (Fix64)(_bumpScale = value);
    }

    public float friction
    {
        get => _friction;
        set => Friction = (Fix64)(_friction = value);
    }
}

/// <summary>The surface of the strip.</summary>
public sealed class DefaultMaterial : BaseRoadMaterial
{
    public DefaultMaterial() => (rollFriction, bumpScale, friction) = (0.01f, 30, 1);

    public override SurfaceType SurfaceType => SurfaceType.Asphalt;
}

/// <summary>A surface without any grip, so that a car can spin its wheels on the spot.</summary>
public sealed class BurnoutMaterial : BaseRoadMaterial
{
    public BurnoutMaterial() => bumpScale = 10;

    public override SurfaceType SurfaceType => SurfaceType.Asphalt;
}
