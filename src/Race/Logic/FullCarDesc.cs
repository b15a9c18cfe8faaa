using System.Numerics;
using Vyro;

namespace Q2X.RaceServer.Common;

/// <summary>A car model with everything that a race needs of it.</summary>
/// <param name="Wheels">The wheels' mount points: front left, front right, rear left, rear right.</param>
public sealed record FullCarDesc(CarDesc CarDesc, Vector3[] Wheels, int NitroDurationInMillis);
