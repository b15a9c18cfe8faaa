using Vantra;

namespace QVX;

/// <summary>By what advertisers tell phones apart. A build for one puts it into the services before the game starts; a desktop has no such id.</summary>
public interface IAdvertisingIdClient
{
    /// <summary>Fails where the owner allows none.</summary>
    string GetId();
}

internal static class AndroidIdProvider
{
    public static bool TryGetAdvertisingId(out string advertisingId)
    {
        advertisingId = "";
        if (Services.Find<IAdvertisingIdClient>() is not { } phone) return false;
        try
        {
            advertisingId = phone.GetId();
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"AndroidIdProvider can't get advertising ID: {e.Message}");
            return false;
        }
    }
}
