using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX;

public sealed class RateUsData
{
    /// <summary>As a file time.</summary>
    public long LastTimeShow;
    public int ShowCount;
    public bool Rated;
}

/// <summary>Asks the player now and then, on the home screen, to rate the game; for the first time after a certain campaign race was won.</summary>
internal sealed class RateUsService
{
    private const string RateUsPrefs = "RateUsPrefs";
    private const double PauseSeconds = 1;

    private readonly RateUsSettingsBalance _balance;
    private readonly string _url;

    private RateUsService(RateUsSettingsBalance balance, string url)
    {
        (_balance, _url) = (balance, url);
        Screens.Changed += () => ScreenChanged().Forget();
    }

    private sealed class Shared
    {
        public RateUsService? Service { get; set; }
    }

    private static DateTime Now => GameLoop.Current.Time.GetUtcNow().UtcDateTime;
    private static RateUsData Settings => StorageData.LoadPrefs<RateUsData>(RateUsPrefs) ?? new();

    /// <summary>Starts the service once per run, if there is a place to rate the game.</summary>
    public static void Begin()
    {
        var shared = GameLoop.Current.Part<Shared>();
        if (shared.Service is null && !Settings.Rated && Services.GameUrls.AndroidRateUsUrl is { Length: > 0 } url && Services.Balance.RateUsSettings is { } balance)
            shared.Service = new(balance, url);
    }

    /// <param name="isPassed">Whether the campaign race that is required for the first time was won.</param>
    internal static bool IsDue(RateUsData data, RateUsSettingsBalance balance, bool isPassed, DateTime now)
    {
        if (data.Rated) return false;
        if (data.ShowCount == 0) return isPassed;
        return data.ShowCount < balance.MaxRetryCount && (now - DateTime.FromFileTimeUtc(data.LastTimeShow)).Days >= balance.RetryIntervalDays;
    }

    private async Task ScreenChanged()
    {
        await Wait.RealSeconds(PauseSeconds);
        if (Screens.CurrentScreen is not MainScreen || Services.User.GameContext is not { } player) return;
        var required = Array.Find(player.GameBalance.CampaignRaces, race => race.Name == _balance.FirstShowRaceRequirement);
        var isPassed = required is not null && new CampaignRace(required) <= player.PlayerState.CampaignProgress.LatestPassedRace;
        if (IsDue(Settings, _balance, isPassed, Now)) await ShowRateUsPopup();
    }

    private async Task ShowRateUsPopup()
    {
        var data = Settings;
        (data.ShowCount, data.LastTimeShow) = (data.ShowCount + 1, Now.ToFileTimeUtc());
        StorageData.SavePrefs(RateUsPrefs, data);
        await RateUsPopup.Open(isLastCall: data.ShowCount >= _balance.MaxRetryCount, RateCallback);
    }

    private void OpenAppInStore() => Desktop.Open(_url);

    private void RateCallback()
    {
        var data = Settings;
        data.Rated = true;
        OpenAppInStore();
        StorageData.SavePrefs(RateUsPrefs, data);
    }
}
