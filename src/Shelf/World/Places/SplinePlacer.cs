using Vantra;

namespace QVX.Render;

/// <summary>Marks what a tool sets up along a curve. In the game it does nothing.</summary>
public sealed class SplinePlacer : Component;
