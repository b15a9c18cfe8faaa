using System.Security.Cryptography;

namespace Vantra;

/// <summary>Identifies this installation of the game with a random id that reveals nothing about the machine or the player.</summary>
public static class CommonTools
{
    private const string Key = "id";
    private const int Bytes = 128, DeviceIdLength = 20;

    /// <summary>Created on first use and stored in the preferences.</summary>
    public static string Id
    {
        get
        {
            if (AppData.Preferences.GetText(Key) is { Length: > 0 } known) return known;
            return Id = ToHex(RandomNumberGenerator.GetBytes(Bytes));
        }
        set
        {
            AppData.Preferences.Set(Key, value);
            AppData.Preferences.Flush();
        }
    }

    public static string DeviceId => Id[..Math.Min(DeviceIdLength, Id.Length)];

    public static string ToHex(byte[] bytes) => Convert.ToHexStringLower(bytes);
}
