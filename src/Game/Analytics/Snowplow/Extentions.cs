using Vantra;

namespace QVX;

internal static class Extentions
{
    /// <summary>Without its version.</summary>
    public static string GetOperatingSystemName() => Device.System.Split(' ')[0];
}
