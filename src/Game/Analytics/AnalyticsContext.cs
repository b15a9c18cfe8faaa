using System.Globalization;
using Lanternfold.EventTracker;
using QVX.Cloud.Shared.Data;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Provides the attributes that are sent with every event: player, session, car, screen and device.</summary>
public sealed class AnalyticsContext(AnalyticsContext.PersistentState state)
{
    public const string AppKey = "app", DeviceKey = "device", GameKey = "game";

    /// <summary>State that is kept between runs. Times are ticks in UTC; 0 means never.</summary>
    public sealed class PersistentState
    {
        /// <summary>Null before the first session.</summary>
        public string? CurrentSessionId { get; set; }

        /// <summary>Number of the next start.</summary>
        public int SessionCount { get; set; } = 1;

        /// <summary>Number of the next event.</summary>
        public int EventCount { get; set; } = 1;

        public long LastSessionStartTime { get; set; }
        public long LastActivityTime { get; set; }
        public long FirstSessionDate { get; set; }
        public long FirstPaymentDate { get; set; }
    }

    public PersistentState State { get; } = state;

    public IEventAttributes Default() => new EventAttributes
    {
        { "session_index", State.SessionCount++ },
        { "platform", Extentions.GetOperatingSystemName() },
    };

    public static IEventAttributes App() => new EventAttributes
    {
        { "version", AppConfig.Version },
        { "env", AppConfig.Environment },
    };

    public static IEventAttributes Device() => new EventAttributes
    {
        { "id", Vantra.Device.Id },
        { "os", Extentions.GetOperatingSystemName() },
        { "os_version", Vantra.Device.System },
        { "model", Vantra.Device.Model },
        { "screen_size", string.Create(CultureInfo.InvariantCulture, $"{(int)Window.Size.X}x{(int)Window.Size.Y}") },
        { "lang", CultureInfo.GetCultureInfo(Vantra.Device.Language).EnglishName },
    };

    /// <summary>Called for each event.</summary>
    public IEventAttributes DefaultDynamic()
    {
        if (Services.User.GameContext is not { } player)
        {
            Log.Error("Attempting to send default analytics when user state is null!");
            return new EventAttributes();
        }
        var (account, car) = (player.OrvaneAccount, player.CurrentCar?.State);
        var passed = player.PlayerState.CampaignProgress?.LatestPassedRace;
        return new EventAttributes
        {
            { "event_index", State.EventCount++ },
            { "session_id", State.CurrentSessionId },
            { "user_id", player.PlayerId },
            { "country_code", player.PlayerState.CountryCode },
            { "guest_id", account.AnonymousId ?? "" },
            { "orvane_id", account.VerifiedId ?? "" },
            { "active_screen", Screens.CurrentScreen?.Object.Name ?? "" },
            { "car_id", Services.Tutorial.IsRunningRace ? Services.Tutorial.TutorialRaceCar.Id : car?.ExternalId },
            { "car_class", car?.Balance.CarClass.Name },
            { "car_rarity", car?.Balance.Rarity.Name },
            { "campaign_tier", passed?.ClassOrder },
            { "campaign_stage", passed?.ChapterOrder },
            { "campaign_race", passed?.RaceOrder },
            { "first_session_date", new DateTime(State.FirstSessionDate, DateTimeKind.Utc) },
            { "first_payment_date", new DateTime(State.FirstPaymentDate, DateTimeKind.Utc) },
            { "rating", player.PlayerState.EloRating },
            { "fps", Common.FpsMeter.AvgFps },
            { "graphics_quality", Services.Settings.QualityLevel.ToString() },
        };
    }

    /// <inheritdoc cref="DefaultDynamic"/>
    public static IEventAttributes Game()
    {
        if (Services.User.GameContext is not { } player)
        {
            Log.Error("Attempting to send game analytics when user state is null!");
            return new EventAttributes();
        }
        var items = player.GameBalance.ItemMapping;
        return new EventAttributes
        {
            { "hard", player.Inventory.GetAmount(items.HardCurrencyItem) },
            { "soft", player.Inventory.GetAmount(items.SoftCurrencyItem) },
            { "hard_erc", player.Inventory.GetAmount(items.HardErcCurrencyItem) },
            { "soft_erc", player.Inventory.GetAmount(items.SoftErcCurrencyItem) },
        };
    }
}
