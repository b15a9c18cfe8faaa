using Vantra;

namespace QVX;

/// <summary>Targets of the game's links. A link without an address is hidden.</summary>
public sealed class GameUrlData
{
    public string TermsOfServicesUrl = "";
    public string IosStoreUrl = "";
    public string AndroidStoreUrl = "";
    public string IosRateUsUrl = "";
    public string AndroidRateUsUrl = "";

    public static GameUrlData Load() => Services.Storage.Get<GameUrlData>() ?? new();
}

public static partial class Services
{
    public static GameUrlData GameUrls => GetOrLoad(GameUrlData.Load);
}
