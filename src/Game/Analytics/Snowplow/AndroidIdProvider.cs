using Vantra;

namespace QVX;

/// <summary>The id by which advertisers recognise a phone. A build for phones adds it to the services before the start; desktops have none.</summary>
public interface IAdvertisingIdClient
{
    /// <summary>Fails if the phone's owner does not allow it.</summary>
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
