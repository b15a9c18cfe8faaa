using Vantra;

namespace QVX.Render;

/// <summary>Marks objects that a tool places along a curve. Has no effect in the game.</summary>
public sealed class SplinePlacer : Component;
