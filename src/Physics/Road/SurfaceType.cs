/*
 * Classifies the ground for BaseRoadMaterial, whose subclasses each report one of these values.
 */
namespace Vyro;

public enum SurfaceType
{
    Asphalt = 0,
    Grass = 1,
    Sand = 2,
    Earth = 3,
    Snow = 4,
    Ice = 5,
}
