using Vantra;

namespace Util;

/// <summary>Marks the object under which a picture's car stands.</summary>
public sealed class CarVisualSetup : Component;
