using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX.Tutorial
{
    /// <summary>The tutorial's settings and the player's progress in it. Each step is shown once; the player's state stores the completed ones.</summary>
    public sealed class TutorialSettingsAsset
    {
        public const string ResourceTutorialSettings = "TutorialSettings";
        public const string LoginStepTutorial = "TutorialLogin";
        public const string PrivatePolicy = "privacy_policy_accepted";
        public const string TutorialFirstRace = "TutorialFirstRace";
        public const string AnalyticLoginStepTutorial = "logged_in";

        private UITutorialTriggers? _tutorialTriggers;
        private bool _wasOffered;

        /// <summary>Raised when a step was completed. Argument: its name for analytics.</summary>
        public event Action<string>? StepCompleted;

        public required TutorialSettings Settings { get; init; }
        public required SettingsRace Race { get; init; }
        public required SettingsCar Car { get; init; }

        public bool IsEnabled => Settings.TutorialIsEnabled;
        public bool IsRaceEnabled => IsEnabled && Settings.RaceEnabled;
        public bool AlwaysStart => Settings.AlwaysStart;

        /// <summary>Whether the lesson race is running.</summary>
        public bool IsRunningRace { get; private set; }

        public CarBalance TutorialRaceCar => Services.Balance.GetCarByAssetName(Car.CarAsset);
        public bool TosIsNotCompleted => !IsTutorialCompleted(PrivatePolicy);

        public static TutorialSettingsAsset Load() => Assets.Load<TutorialSettingsAsset>(ResourceTutorialSettings)!;

        public bool IsTutorialCompleted(CustomTriggerId step) => IsTutorialCompleted(step.ToString());

        /// <summary>Returns false before the player is signed in.</summary>
        public bool IsTutorialCompleted(string stepName) => Services.User.GameContext?.PlayerState.TutorialSteps.Contains(stepName) == true;

        public void SetTriggers(UITutorialTriggers tutorialTriggers) => _tutorialTriggers = tutorialTriggers;

        /// <summary>Stores that the player has accepted the terms of service.</summary>
        public void CompleteToS()
        {
            ReportStep(PrivatePolicy);
            CompleteTutorial(PrivatePolicy);
        }

        public void CompleteTutorial(string stepId)
        {
            Log.Debug($"Completed: {stepId}");
            Services.User.Execute(new PlayerFinishTutorialCommand(stepId)).Forget();
        }

        public void ResetTutorial() => Services.User.Execute(new PlayerResetTutorialCommand()).Forget();

        /// <summary>
        /// Starts the lesson race, at most once per run of the game: a player who leaves it continues to the title page.
        /// Returns false when there is none, or the player has completed it.
        /// </summary>
        public bool TryRunTutorialRace()
        {
            if (_wasOffered || !AlwaysStart && (!IsRaceEnabled || IsTutorialCompleted(TutorialFirstRace))) return false;
            if (FindFreeMode() is not { } mode) return false;
            Log.Debug("Run tutorial race");
            IsRunningRace = _wasOffered = true;
            Run(mode).Forget();
            return true;
        }

        public void ReleaseRace() => IsRunningRace = false;

        /// <summary>Completes the sign-in step. Called after a sign-in.</summary>
        public void TryFinishLogin()
        {
            if (Services.User.GameContext?.OrvaneAccount.IsVerified != true || IsTutorialCompleted(LoginStepTutorial)) return;
            CompleteTutorial(LoginStepTutorial);
            ReportStep(AnalyticLoginStepTutorial);
        }

        /// <summary>Returns the rewards of the first race, which are every player's initial items.</summary>
        public ItemArray GetRaceRewards() => Services.User.GameContext?.GameBalance.PlayerInitial?.InitialItems ?? [];

        /// <summary>Completes when the player has seen the step, or at once when there is nothing to show.</summary>
        public Task RunStep(CustomTriggerId stepId) => _tutorialTriggers?.RunCustomTrigger(stepId) ?? Task.CompletedTask;

        public void RunRaceResultTutorial(bool isWin) => RunStep(isWin ? CustomTriggerId.RaceWin : CustomTriggerId.RaceLose).Forget();

        internal void ReportStep(string name) => StepCompleted?.Invoke(name);

        private static RaceModeBalance? FindFreeMode()
        {
            var mode = Services.User.GameContext is { } player ? Array.Find(player.GameBalance.RaceModes, race => race.Mode == RaceMode.Free) : null;
            if (mode is null) Log.Error("Can't run race: balance is null!");
            return mode;
        }

        private async Task Run(RaceModeBalance mode)
        {
            var isRunning = false;
            try
            {
                isRunning = await Services.Races.RunFreeRace(new()
                {
                    RaceBalance = mode,
                    TrafficLightBalance = mode.TrafficLight,
                    HasBurnout = Race.HasBurnout,
                    RaceDistance = Race.Distance,
                    RaceSurface = Race.ItsRain ? Surface.WET_ASPHALT : Surface.ASPHALT,
                    OwnerCar = Car.CarAsset,
                    PlayerUpgrades = Car.Upgrades,
                    PlayerCustomization = Car.Customization,
                }, Race.SceneName);
            }
            finally
            {
                // Without the race the player would be stuck: no other screen was opened.
                if (!isRunning)
                {
                    ReleaseRace();
                    ErrorHandleAgent.Error(new InvalidOperationException("The tutorial race could not be started."));
                }
            }
        }
    }
}

namespace QVX
{
    public static partial class Services
    {
        public static Tutorial.TutorialSettingsAsset Tutorial
        {
            get
            {
                if (Find<Tutorial.TutorialSettingsAsset>() is null) Set(QVX.Tutorial.TutorialSettingsAsset.Load());
                return Get<Tutorial.TutorialSettingsAsset>();
            }
        }
    }
}
