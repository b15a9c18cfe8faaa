using Vantra;

namespace QVX;

internal static class Extentions
{
    /// <summary>Returns the name without the version.</summary>
    public static string GetOperatingSystemName() => Device.System.Split(' ')[0];

    public static void SetAndroidIdfa(this SnowplowSubject subject, string id) => subject.Payload["android_idfa"] = id;
    public static void SetAppleIdfa(this SnowplowSubject subject, string id) => subject.Payload["apple_idfa"] = id;
    public static void SetAppleIdfv(this SnowplowSubject subject, string id) => subject.Payload["apple_idfv"] = id;

    /// <summary>For debugging: shows what is sent, which identifies the player.</summary>
    public static string ConvertToString(this SnowplowSubject subject) =>
        string.Join('\n', subject.Payload.Select(static entry => $"{entry.Key}: {entry.Value}").Prepend("Snowplow subject data:"));
}
