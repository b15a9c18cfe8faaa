namespace QVX.Presentation.Models;

/// <summary>The pieces a body comes apart into. What belongs to no exchangeable part is the shell.</summary>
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
