using System.Numerics;

namespace Vantra;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on a touch screen, in pixels from the lower left.</summary>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);
