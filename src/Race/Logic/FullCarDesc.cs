using System.Numerics;
using Vyro;

namespace Q2X.RaceServer.Common;

/// <summary>Everything that a race needs to know about a car model.</summary>
/// <param name="Wheels">The wheels' mount points: front left, front right, rear left, rear right.</param>
public sealed record FullCarDesc(CarDesc CarDesc, Vector3[] Wheels, int NitroDurationInMillis)
{
    /// <inheritdoc cref="CarDesc.Validate"/>
    public void Validate()
    {
        if (CarDesc is null) throw new InvalidDataException("CarDesc is missing.");
        if (Wheels is not { Length: 4 }) throw new InvalidDataException("Wheels must contain the positions of four wheels.");
        CarDesc.Validate();
    }
}
