namespace QVX.Presentation.Models;

/// <summary>The parts of a body. The shell is everything that belongs to no exchangeable part.</summary>
public enum BodyPart : byte
{
    Shell,
    Doors,
    FrontBumper,
    RearBumper,
    Hood,
    Skirt,
    Mirrors,
    Spoiler,
    Top,
    Trunk,
    FrontWheels,
    RearWheels,
}
