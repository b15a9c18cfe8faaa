namespace QVX.Cloud.Shared.Extensions;

/// <summary>Converts three-part versions to text and to a single integer, with eight bits each for minor and build.</summary>
public static class VersionExtensions
{
    private const int MinorMask = 0xFF00;
    private const int BuildMask = 0x00FF;

    public static readonly Version Empty = new(0, 0, 0, 0);

    public static string ToFullString(this Version version) => version.ToString(3);

    /// <summary>Packs the version into an integer. A minor or build number above 255 overflows into the part before it.</summary>
    public static int ToInt(this Version version) => unchecked(version.Major * 0x10000 + version.Minor * 0x100 + version.Build);

    public static Version ToVersion(this int versionInt) =>
        new(versionInt >> 16, (versionInt & MinorMask) >> 8, versionInt & BuildMask);

    public static Version TrimRevision(this Version version) => new(version.Major, version.Minor, version.Build);
}
