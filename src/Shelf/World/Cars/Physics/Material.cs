using Vantra;

namespace Vyro;

/// <summary>The road surface of a scene's object.</summary>
public class Material : Component, IMaterial
{
    private SurfaceType _surfaceType;

    /// <summary>A change applies the defaults of the surface, except for grip. Set it first, so that an object's own values take precedence.</summary>
    [Authored]
    public SurfaceType surfaceType
    {
        get => _surfaceType;
        set
        {
            if (_surfaceType == value) return;
            _surfaceType = value;
            switch (value)
            {
                case SurfaceType.Asphalt: SetAsphalt(); break;
                case SurfaceType.Grass: SetGrass(); break;
                case SurfaceType.Sand: SetSand(); break;
                case SurfaceType.Earth: SetEarth(); break;
                case SurfaceType.Snow: SetSnow(); break;
                case SurfaceType.Ice: SetIce(); break;
            }
        }
    }

    [Authored] public float rollFriction { get; set; } = .01f;
    [Authored] public float bumpMin { get; set; }
    [Authored] public float bumpMax { get; set; }
    [Authored] public float bumpScale { get; set; } = 30;

    /// <summary>Grip.</summary>
    [Authored] public float friction { get; set; } = 1;

    /// <summary>Custom data for the game.</summary>
    [Authored] public int userData { get; set; }

    public void SetAsphalt() => Set(.007f, 0, 30);
    public void SetGrass() => Set(.1f, .03f, 8);
    public void SetSand() => Set(.13f, .03f, 8);
    public void SetEarth() => Set(.06f, .03f, 8);
    public void SetSnow() => Set(.8f, .03f, 8);
    public void SetIce() => Set(.01f, .01f, 8);

    public void Reset()
    {
        friction = 1;
        surfaceType = SurfaceType.Asphalt;
    }

    private void Set(float roll, float bump, float scale) =>
        (rollFriction, bumpMin, bumpMax, bumpScale) = (roll, -bump, bump, scale);
}

/// <summary>The material that scenes use.</summary>
public sealed class VYROMaterial : Material;
