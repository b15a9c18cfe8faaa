using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Tests;

/// <summary>Uses the career's screens by keyboard only, with a real back end.</summary>
public sealed class CareerScreenTests : IDisposable
{
    private readonly StartedGame _game = StartedGame.AtTitlePage("kettra_boxen");
    private readonly StartRecorder _races = new();

    public CareerScreenTests()
    {
        Services.Set<IRaceStarter>(_races);
        _game.Stage.Finish(Services.Navigator.CleanAndGoToGarage());
        Wait<MainScreen>();
    }

    public void Dispose() => _game.Dispose();

    private static decimal Amount(string item) => Services.User.Inventory!.GetAmount(Services.Balance.GetItem(item)!);

    [Fact]
    public void TwoPressesLeadFromHomeToTheNextRaceAndGoingBackPassesTheCampaign()
    {
        Press(Key.Return);
        Wait<StartRaceScreen>();
        Press(Key.Return);
        Wait<CampaignRacesScreen>();
        Press(Key.Return);
        Press(Key.Return); // pressing twice only starts it once
        _game.Stage.Until(() => _races.Started.Count > 0);
        Assert.Equal(["race_1d_1_1"], _races.Started);

        // After a refusal, the player can try again.
        _races.Answer.SetResult(false);
        _game.Stage.Until(() => CampaignRacesScreen.Screen.View!.Details.Race.IsInteractable);
        Press(Key.Escape);
        Wait<CampaignChaptersScreen>();
        Press(Key.Escape);
        Wait<CampaignClassesScreen>();
        Press(Key.Escape);
        Wait<StartRaceScreen>();
        Press(Key.Escape);
        Wait<MainScreen>();
        Assert.Empty(_game.Stage.Errors);
    }

    [Fact]
    public void TwoPressesInOneFrameSkipNoReward()
    {
        SpecialRewardsModel reward = new("lbl_get_items", new(Services.Balance.GetItem("hard"), 1));
        SpecialRewardsPopup.Open(new[] { reward, reward }, null);
        Wait<SpecialRewardsPopup>();
        for (var i = 0; i < 2; i++)
        {
            Input.Feed(InputEvent.Press(Key.Return));
            Input.Feed(InputEvent.Release(Key.Return));
        }
        _game.Stage.Run(1);
        Assert.IsType<SpecialRewardsPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void APlayerWithACarOfTheWrongClassIsLedToOneForTheNextRace()
    {
        _game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(Last(static race => race.CampaignChapter.CampaignClass.Order == 2)) }));
        _game.Stage.Finish(Services.User.Execute(new AdminAdjustCurrencyCommand(new(Services.Balance.GetItem("soft"), 50_000), "")));
        var wanted = CampaignOverview.OfPlayer.NextRace!.CampaignChapter.CampaignClass.AllowedCarClass;
        Assert.NotSame(wanted, Services.User.CurrentCarBalance!.CarClass);
        _game.Stage.Finish(CampaignClassesScreen.Open());
        Wait<CampaignClassesScreen>();

        Press(Key.Return);
        Wait<CarDealerScreen>();
        var offer = CarDealerScreen.Screen.Presenter.Model.CurrentCar!.DealerCar.Car;
        Assert.Same(wanted, offer.CarClass);
        var strip = CarDealerScreen.Screen.Object.GetBelow<CarStrip>()!;
        var (row, tile) = (strip.Scroll.Rect, strip.Chosen!.Rect);
        Assert.InRange(row.ToLocalPoint(tile.ToWorldPoint(new(tile.Area.Center, 0))).X, row.Area.Min.X, row.Area.Max.X);

        // A player who owns such a car but has selected another finds it preselected in the list of cars.
        var own = Services.User.CurrentCar!.Id;
        Press(Key.Return);
        Wait<ShopConfirmPopup>();
        _game.Stage.Run(.3); // a quick second press buys nothing
        Press(Key.Return);
        Wait<CarUnlockScreen>();
        _game.Stage.Finish(Services.User.Execute(new PlayerSelectCarCommand(own)));
        _game.Stage.Finish(CampaignClassesScreen.Open());
        Wait<CampaignClassesScreen>();
        Press(Key.Return);
        Wait<CarsGarageScreen>();
        Press(Key.Return);
        Wait<CampaignClassesScreen>();
        Assert.Same(offer, Services.User.CurrentCarBalance);
        Press(Key.Return); // the main key leads on to the races
        Wait<CampaignChaptersScreen>();
    }

    [Fact]
    public void AWonRacePaysLessAndALockedOneNamesItsCondition()
    {
        _game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 2, 2) }));
        var (won, next) = (Last(static race => race.CampaignChapter.Name == "chapter_d_1"), CampaignOverview.OfPlayer.NextRace!);
        _game.Stage.Finish(CampaignRacesScreen.Open(won.CampaignChapter));
        var view = CampaignRacesScreen.Screen.View!;
        Assert.Equal((won.Name, "100"), (view.CurrentlySelectedRaceName, view.Details.Rewards.Object.GetBelow<UIPrice>()!.PriceText.Text));
        Press(Key.Escape);
        Wait<MainScreen>();

        _game.Stage.Finish(CampaignRacesScreen.Open(next.CampaignChapter));
        Wait<CampaignRacesScreen>();
        Assert.Equal(("race_1d_2_3", "430"), (view.CurrentlySelectedRaceName, view.Details.Rewards.Object.GetBelow<UIPrice>()!.PriceText.Text));
        Press(Key.Left);
        Press(Key.Return); // on the last one of the chapter
        _game.Stage.Until(() => InfoPopup.Screen.IsActive);
        Assert.Equal("lbl_completeracefirst".Localize(), InfoPopup.Screen.MessageLabel.Text);
        Assert.Equal("race_1d_2_3", view.CurrentlySelectedRaceName);
    }

    /// <summary>After a race, a single press leads to the next one; at the end of a chapter, its successor is open.</summary>
    [Theory]
    [InlineData(false, typeof(CampaignRacesScreen), "race_1d_1_2")]
    [InlineData(true, typeof(CampaignChaptersScreen), null)]
    public void AfterAWonRaceTheNextOneIsSelected(bool isChapterWon, Type screen, string? next)
    {
        var race = isChapterWon ? new(Last(static race => race.CampaignChapter.Name == "chapter_d_1")) : new CampaignRace(1, 1, 1);
        _game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = race }));
        _game.Stage.Finish(Services.User.Execute(new StartCampaignRaceCommand(race)));
        _game.Stage.Finish(Services.Navigator.CleanAndGoToCampaign(isWinner: true));
        _game.Stage.Until(() => Screens.CurrentScreen?.GetType() == screen && Screens.IsInputEnabled);

        if (next is not null) Assert.Equal(next, CampaignRacesScreen.Screen.View!.CurrentlySelectedRaceName);
        else Assert.Equal([true, false, false, false], CampaignChaptersScreen.GetPresenter().Model.Chapters.Select(chapter => chapter.Passed));
        Assert.Equal("campaign_d", CampaignChaptersScreen.GetPresenter().Model.CurrentlySelectedClass?.Name);
    }

    [Fact]
    public void AMissionAndTheGiftThatItUnlocksAreClaimedTogether()
    {
        var before = Amount("soft");
        _game.Stage.Until(() => MainScreen.Screen.View!.Missions.News.ActiveInHierarchy); // the first mission was to start the game
        _game.Stage.Finish(Services.Navigator.ToMissions());
        _game.Stage.Finish(MissionsScreen.Screen.RepaintAndSelect());

        Press(Key.Return); // 20 coins and 20 points, and the gift for 20 points
        Wait<MissionsRewardPopup>();
        Assert.Equal([("soft", 40), ("activity", 20)], MissionsRewardPopup.GetPresenter().Model.RewardItems.Select(static reward => (reward.Item!.Name, reward.Amount)));
        Press(Key.Return);
        Wait<MissionsScreen>();
        _game.Stage.Finish(MissionsScreen.Screen.RepaintAndSelect());
        Assert.Equal((before + 40, 20), (Amount("soft"), Amount("activity")));
        Assert.Equal(DailyRewardState.Default, MissionsScreen.GetPresenter().Model.DailyRewards[0].State);
        Assert.True(MissionsScreen.GetPresenter().Model.Missions[^1].Claimed);

        Press(Key.Escape);
        Wait<MainScreen>();
        _game.Stage.Until(() => !MainScreen.Screen.View!.Missions.News.ActiveInHierarchy);
        Assert.Empty(_game.Stage.Errors);
    }

    [Theory]
    [InlineData(MissionTriggerType.WinRace, false, typeof(StartRaceScreen))]
    [InlineData(MissionTriggerType.SpendTicket, false, null)]
    [InlineData(MissionTriggerType.CompletePvpDuels, false, null)]
    [InlineData(MissionTriggerType.CompletePvpDuels, true, typeof(StartRaceScreen))]
    public void AMissionLeadsToItsRacesOrShowsHowToUnlockThem(MissionTriggerType trigger, bool hasWonAll, Type? screen)
    {
        if (hasWonAll) _game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(Services.Balance.CampaignRaces[^1]) }));
        _game.Stage.Finish(Services.Navigator.ToMissions());
        MissionsScreen.GetPresenter().OnDoMission(new(new() { Name = "", TriggerType = trigger, TargetAmount = 1 }, default));
        _game.Stage.Until(() => Screens.CurrentScreen!.GetType() == (screen ?? typeof(MissionsScreen)) && InfoPopup.Screen.IsActive == screen is null);
    }

    [Fact]
    public void ADivisionRaceIsOnThePlayersLevel()
    {
        _game.Stage.Finish(Services.User.Execute(new AdminAdjustCurrencyCommand(new(Services.User.CurrentCarBalance!.CarClass.DivisionCurrency, 230), "")));
        _game.Stage.Finish(DivisionsTierScreen.Open());
        Wait<DivisionsTierScreen>();
        Press(Key.Return);
        Wait<DivisionsScreen>();
        var model = DivisionsScreen.GetPresenter().Model;
        _game.Stage.Until(() => model.SubdivisionLeaderBoard is not []);
        _game.Stage.Until(() => model.SeasonEnd < Services.GetTime().AddDays(60)); // the configured season lasts for years
        var promotion = DivisionsScreen.Screen.Object.GetBelow<SubdivisionInfoWidgetView>()!.Promotion;
        _game.Stage.Until(() => promotion.Sprite == model.SubdivisionBalance!.SubdivisionRank.RankPromotionIcon.LoadSprite());

        _game.Stage.Until(() =>
        {
            Press(Key.Return); // ignored until the button has been visible for half a second
            return _races.Started.Count > 0;
        });
        Assert.Equal(["band_03"], _races.Started);
        Press(Key.Escape);
        Wait<DivisionsTierScreen>();
        Press(Key.Right);
        Press(Key.Return); // the player has no car of the next class, and cannot buy one yet
        _game.Stage.Until(() => InfoPopup.Screen.IsActive);
        var last = Services.Balance.CampaignRaces.Last(race => race.CampaignChapter.CampaignClass.Name == "campaign_d");
        Assert.Equal("lbl_opens_after".Localize(last.CampaignChapter.TitleId.Localize(), last.Order), InfoPopup.Screen.MessageLabel.Text);
        _game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(last) }));
        Press(Key.Return);
        Assert.Equal("lbl_getcarfromshop".Localize("C"), InfoPopup.Screen.MessageLabel.Text);
        Assert.Empty(_game.Stage.Errors);
    }

    [Fact]
    public void SelectingAClassHasASound()
    {
        var ear = new RecordingSfxPlayer();
        UISfxMixer.Player = ear;
        foreach (var (open, next) in ((Func<Task>, Type)[])[(CampaignClassesScreen.Open, typeof(CampaignChaptersScreen)), (DivisionsTierScreen.Open, typeof(DivisionsScreen))])
        {
            _game.Stage.Finish(open());
            _game.Stage.Until(() => Screens.CurrentScreen is { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
            ear.Heard.Clear();
            Press(Key.Return);
            Assert.Contains(UISfxType.Button, ear.Heard);
            _game.Stage.Until(() => Screens.CurrentScreen?.GetType() == next && Screens.IsInputEnabled);
        }
    }

    /// <summary>The result screen continues once it has closed, whichever key closed it.</summary>
    [Theory]
    [InlineData(Key.Return)]
    [InlineData(Key.Escape)]
    public void ThePointsOfARaceAreShownBeforeTheNextStep(Key key)
    {
        var points = Services.User.CurrentCarBalance!.CarClass.DivisionCurrency;
        _game.Stage.Finish(Services.User.Execute(new AdminAdjustCurrencyCommand(new(points, 104), "")));
        var next = 0;
        DivisionsUpdateLevelPopup.Open(new(new ItemAmount(points, 8)), () => next++);
        Wait<DivisionsUpdateLevelPopup>();
        var (view, changes) = (DivisionsUpdateLevelPopup.Screen.View!, new HashSet<string>());
        _game.Stage.Until(() =>
        {
            changes.Add(view.UpdateScoreView.ValueChangeLabel.Text);
            return view is { UpdateIconView.Promoted.ActiveSelf: true, UpdateScoreView.ValueChangeLabel.Object.ActiveSelf: false };
        });
        Assert.Equal("104", view.UpdateScoreView.ScoreView.Value.Text);
        Assert.DoesNotContain("+9", changes);

        Press(key);
        Press(key);
        _game.Stage.Until(() => next > 0);
        Wait<MainScreen>();
        Assert.Equal(1, next);
        Assert.Empty(_game.Stage.Errors);
    }

    /// <summary>Finds races by condition, because designers may add some.</summary>
    private static CampaignRaceBalance Last(Predicate<CampaignRaceBalance> match) => Array.FindLast(Services.Balance.CampaignRaces, match)!;

    private void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        _game.Stage.Step();
        Input.Feed(InputEvent.Release(key));
        _game.Stage.Step();
    }

    private void Wait<T>() where T : BaseScreen =>
        _game.Stage.Until(() => Screens.CurrentScreen is T { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled && !Preloader.Exist());

    private sealed class RecordingSfxPlayer : IUISfxPlayer
    {
        public List<UISfxType> Heard { get; } = [];
        public void PlaySfx(UISfxType type) => Heard.Add(type);
        public void Play(string sound) { }
        public void PlayClip(string clip, float volume, SceneObject? source) { }
    }

    private sealed class StartRecorder : IRaceStarter
    {
        public List<string> Started { get; } = [];
        public TaskCompletionSource<bool> Answer { get; } = new();

        public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Start(campaignRace!.Name);
        public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Start(subdivision.Name);
        public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => Start(mode.Name);

        private Task<bool> Start(string race)
        {
            Started.Add(race);
            return Answer.Task;
        }
    }
}
