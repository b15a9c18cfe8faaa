using Vantra;

namespace Util;

/// <summary>Marks the parent of the car in a picture.</summary>
public sealed class CarVisualSetup : Component;

// The following classes mark work that tools still have to do on a new car. They have no effect in the game.

/// <summary>Marks rims that are to be set up.</summary>
public sealed class RimsVisualSetup : Component;

/// <summary>Marks parts that are to be set up.</summary>
public sealed class CarPartVisualSetup : Component;

/// <summary>Marks a model that is exported to its own file.</summary>
public sealed class CarFbxExport : Component;
