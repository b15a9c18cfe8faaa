using Vantra;

namespace Util;

/// <summary>Marks the object under which a picture's car stands.</summary>
public sealed class CarVisualSetup : Component;

// The rest mark what tools still have to do with a new car. In the game they do nothing.

/// <summary>Marks rims that are to be set up.</summary>
public sealed class RimsVisualSetup : Component;

/// <summary>Marks parts that are to be set up.</summary>
public sealed class CarPartVisualSetup : Component;

/// <summary>Marks a model that goes out as a file of its own.</summary>
public sealed class CarFbxExport : Component;
