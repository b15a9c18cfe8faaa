using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Ref;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Settings of a race that is put together by hand. They are stored for the next start of the game.</summary>
public sealed record QuickRace
{
    public const string SceneName = "QuickRace";

    private const string PreferenceKey = "QuickRace", RaceScene = "RaceDragStripV2Night";

    public string Car { get; init; } = "velletto_sparra";
    public string Rival { get; init; } = "tessik_nimbo";
    public Distance Distance { get; init; } = Distance.Distance14;
    public bool HasBurnout { get; init; }
    public bool IsWet { get; init; } = true;

    public static QuickRace Last
    {
        get
        {
            try
            {
                var last = JsonConvert.DeserializeObject<QuickRace>(AppData.Preferences.GetText(PreferenceKey));
                return last is not null && IsCar(last.Car) && IsCar(last.Rival) && last.Distance.ToValue() > 0 ? last : new();
            }
            catch (JsonException)
            {
                return new();
            }
        }
    }

    [BeforeFirstWake]
    private static void Offer() => RaceDependencies.Current.Exit = new ToStartPanel();

    /// <summary>Loads the race's scene.</summary>
    public void Start()
    {
        AppData.Preferences.Set(PreferenceKey, JsonConvert.SerializeObject(this));
        RaceDependencies.Current.NextRace = new()
        {
            OwnerCar = Car,
            OpponentCar = Rival,
            RaceDistance = Distance,
            RaceSurface = IsWet ? Surface.WET_ASPHALT : Surface.ASPHALT,
            HasBurnout = HasBurnout,
            PlayerCustomization = Customize.CreateDefault(),
            PlayerUpgrades = NitroOf(Car),
            // Bots make no mistakes, so their cars shift and grip slightly worse; otherwise players could hardly win.
            OpponentUpgrades = NitroOf(Rival) with { GearShiftTimeUpgrade = .15f, FrictionUpgrade = -.06f },
            TrafficLightBalance = new CountdownTrafficLightBalance { IsUi = true, Template = AssetRef.Parse("TrafficLights/Countdown"), DelayCountdown = 3 },
            IsAccelerometerSlider = Services.Settings.IsThrottleSwitchSlide,
        };
        SceneLoader.LoadRace(RaceScene).Forget();
    }

    internal static RaceCarUpgradeParams NitroOf(string car) => RaceCarUpgradeParams.NitroFor(CarSource.Of(car)!.Physics.CarDesc);

    /// <summary>Checks a stored name, because it becomes part of a path.</summary>
    private static bool IsCar(string? name) => name is not null && name.All(letter => char.IsAsciiLetterLower(letter) || letter == '_') && Assets.Exists("cars/" + name);

    private sealed class ToStartPanel : IRaceExit
    {
        public void ShowResult(DragRace race)
        {
            race.ShowsPanel = true;
            RaceResultPanel.Open(race);
        }

        public void Leave() => SceneLoader.LoadRace(SceneName).Forget();
    }
}
