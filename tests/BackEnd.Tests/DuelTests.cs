using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Items;

namespace QVX.Tests;

public sealed class DuelTests : IDisposable
{
    private const int Purse = 10_000;

    private static readonly int Entry = (int)TestBackEnd.Rules.Stakes!.EntryStake.Amount;

    private readonly FakeHost _host = new();
    private readonly CrashingFolder _files = new();
    private TestBackEnd _city;

    public DuelTests() => _city = new TestBackEnd(_files, host: _host);

    public void Dispose() => _city.Dispose();

    [Fact]
    public void TwoPlayersBetAndRaceAndBothGetTheSameResult()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);

        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        Assert.True(started.Success);
        Assert.Equal(started.MatchId, Assert.IsType<PvpInitializedEvent>(Last(ben)).MatchId);
        Assert.Equal((Money(ann), Money(ben)), (Purse - Entry, Purse - Entry));

        var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        Assert.True(Bet(second, started.MatchId!, 100)); // ignored: it is not the second player's turn
        Assert.True(Bet(first, started.MatchId!, 200));
        Assert.False(Bet(second, started.MatchId!, 20_000));
        Assert.True(Bet(second, started.MatchId!, 300)); // calls the bet of 200 and raises by 100
        Assert.True(Bet(first, started.MatchId!, 100));
        Assert.True(Assert.IsType<PvpStakesStatusEvent>(Last(second)).Stakes is { Finished: true, CurrentlyConfirmedBank.Amount: 600 });
        Assert.Equal((Money(ann), Money(ben)), (Purse - Entry - 300, Purse - Entry - 300));

        _city.Time.Advance(TimeSpan.FromSeconds(3));
        Assert.Equal(_host.Address.Keys[ann.Id], Assert.IsType<PvpServerStartedEvent>(Last(ann)).ClientKey);
        Assert.Equal(_host.Address.Keys[ben.Id], Assert.IsType<PvpServerStartedEvent>(Last(ben)).ClientKey);

        _host.End(winner: ben.Id);
        Assert.Equal((Money(ann), Money(ben)), (Purse - Entry - 300, Purse + Entry + 300));
        Assert.True(ben.Game.PlayerState.EloRating > ann.Game.PlayerState.EloRating);
        foreach (var player in new[] { ann, ben }) player.AssertInSync();
        var board = ann.Call(new GetLeaderboardCall("stakes-soft", int.MinValue)).Items!;
        Assert.Contains(board, row => row.PlayerId == ben.Id && row.Score == Entry + 300);
        Assert.DoesNotContain(board, row => row.PlayerId == ann.Id);

        // The next season starts without scores, and the last one can still be viewed.
        var season = ann.Call(new GetLeaderboardNextSeasonStartCall());
        _city.Time.Sleep(season.NextRunDate!.Value.UtcDateTime - _city.Time.Now + TimeSpan.FromDays(1));
        ben.SignIn();
        Assert.Equal(season.SeasonNumber + 1, ann.Call(new GetLeaderboardNextSeasonStartCall()).SeasonNumber);
        Assert.DoesNotContain(ann.Call(new GetLeaderboardCall("stakes-soft", int.MinValue)).Items!, row => row.PlayerId == ben.Id);
        Assert.Contains(ann.Call(new GetLeaderboardCall("stakes-soft", season.SeasonNumber)).Items!, row => row.PlayerId == ben.Id && row.Score == Entry + 300);
    }

    /// <summary>The events of a long break are often lost together, and the first player starts the race 20 seconds later.</summary>
    [Fact]
    public void TheAddressOfARaceIsStillSentAfterALongBreakOfTheConnection()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false, "standard");
        Search(ben, forDriver: false, "standard");
        Assert.True(Assert.IsType<PvpInitializedEvent>(Last(ann)).Success);
        Last(ben);
        _city.Time.Advance(TimeSpan.FromSeconds(60));
        ann.ApplyEvents();
        ann.ReceivedEvents.Clear();
        _city.Time.Advance(TimeSpan.FromSeconds(6));
        Assert.IsType<PvpServerStartedEvent>(Last(ann));
    }

    [Fact]
    public void WhoeverBetsKnowsOfTheDuel()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        (ann.AsksForRivals, ben.AsksForRivals) = (false, false);
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        Assert.True(Bet(first, started.MatchId!, 200));
        Assert.True(Bet(second, started.MatchId!, 200));
        _city.Time.Advance(TimeSpan.FromSeconds(4));
        foreach (var player in new[] { ann, ben }) Assert.IsType<PvpServerStartedEvent>(Last(player));
    }

    [Fact]
    public void ABetThatComesAfterItsTurnEndsNoDuel()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        var late = started.StakesPod!.PlayerIdTurn == ann.Id ? ann : ben;
        ben.ApplyEvents();
        _city.Time.Advance(TimeSpan.FromSeconds(28));

        Assert.True(Bet(late, started.MatchId!, 100));
        Assert.True(Assert.IsType<PvpStakesStatusEvent>(Last(late)).Stakes is { Finished: true, CurrentlyConfirmedBank.Amount: 0 });
        _city.Time.Advance(TimeSpan.FromSeconds(3));
        Assert.IsType<PvpServerStartedEvent>(Last(late));
    }

    /// <summary>The response and the event of a bet were lost, so the player bets again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASecondBetInTheSameTurnIsIgnored(bool hasRivalRaised)
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        Assert.True(Bet(first, started.MatchId!, 200, turn: 0));
        if (hasRivalRaised) Assert.True(Bet(second, started.MatchId!, 300, turn: 1));
        Assert.True(Bet(first, started.MatchId!, 9000, turn: 0));
        var (turn, pending) = hasRivalRaised ? (2, 100) : (1, 200);
        Assert.True(Assert.IsType<PvpStakesStatusEvent>(Last(first)).Stakes is { Finished: false } stakes && stakes.Turn == turn && stakes.PendingStake!.Amount == pending);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APlayerWhoSpendsTheStakeHasLeftTheDuelAndNobodyWinsIt(bool isFirst)
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        Assert.True(Bet(first, started.MatchId!, 9000));
        var (spender, other) = isFirst ? (first, second) : (second, first);
        Spend(spender, 9000);
        Assert.True(Bet(second, started.MatchId!, 9000));

        foreach (var player in new[] { ann, ben }) Assert.True(Assert.IsType<PvpStakesStatusEvent>(Last(player)).Error);
        Assert.Equal((Purse - 9000 - Entry, Purse + Entry), (Money(spender), Money(other)));
    }

    [Fact]
    public void APlayerWhoLeavesLosesNothingThatNobodyCanWin()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        var (leaver, spender) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        Assert.True(Bet(leaver, started.MatchId!, 5000));
        Assert.True(Bet(spender, started.MatchId!, 5300));
        Spend(spender, 9000);
        _city.Time.Advance(TimeSpan.FromSeconds(2));
        Assert.True(leaver.Call(new StopMatchMakingCall()).Success);
        Assert.Equal((Purse - Entry, Purse - 9000 + Entry), (Money(leaver), Money(spender)));
    }

    [Fact]
    public void NobodyWinsASpentStakeEvenIfTheDiskWasFull()
    {
        for (var life = 0; life < 12; life++)
        {
            var (ann, ben) = (Racer("Ann"), Racer("Ben"));
            Search(ann, forDriver: false);
            Search(ben, forDriver: false);
            var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
            var (spender, other) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
            Assert.True(Bet(spender, started.MatchId!, 9000));
            Spend(spender, 9000);
            _files.OperationsUntilCrash = life;
            _ = TryTo(() => Bet(other, started.MatchId!, 9000));
            _files.OperationsUntilCrash = null;
            _city.Time.Advance(TimeSpan.FromMinutes(1));
            other.Load();
            Assert.True(Money(other) <= Purse + Entry, $"{Money(other)} coins after {life} touches");
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoCoinIsLostOrMadeWhenSomebodyLeavesAndABetIsSpentWhileTheDiskIsFull(bool isSpentByLeaver)
    {
        for (var life = 0; life < 12; life++)
        {
            var (ann, ben) = (Racer("Ann"), Racer("Ben"));
            Search(ann, forDriver: false);
            Search(ben, forDriver: false);
            var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
            var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
            Assert.True(Bet(first, started.MatchId!, 5000));
            Assert.True(Bet(second, started.MatchId!, 5300));
            _city.Time.Advance(TimeSpan.FromSeconds(2));
            _files.OperationsUntilCrash = life;
            var (leaver, stayer) = life % 2 == 0 ? (ann, ben) : (ben, ann);
            _ = TryTo(() => leaver.Call(new StopMatchMakingCall()));
            _files.OperationsUntilCrash = null;
            var spender = isSpentByLeaver ? leaver : stayer;
            spender.Load();
            var spent = Money(spender);
            Spend(spender, spent);
            foreach (var player in new[] { ann, ben }) player.Load();
            _city.Time.Advance(TimeSpan.FromSeconds(10)); // it is tried again
            Assert.True(2 * Purse - spent == Money(leaver) + Money(stayer), $"{Money(leaver)} and {Money(stayer)} coins after {life} touches and {spent} spent");
            foreach (var player in new[] { ann, ben }) player.AssertInSync();
        }
    }

    /// <param name="seconds">Time until the player leaves. At first, they may not know yet that the search is over.</param>
    /// <param name="isSearching">What the client believes, because it has missed the event.</param>
    [Theory]
    [InlineData("stakes", 1, false, true)]
    [InlineData("stakes", 0, false, false)]
    [InlineData("stakes", 9, true, false)]
    [InlineData("standard", 0, false, false)]
    public void LeavingDuringTheBettingLosesTheStake(string mode, int seconds, bool isSearching, bool isLost)
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        var ticket = TestBackEnd.Rules.GetItem("ticket_duel")!;
        _city.Grant(ben, game => game.Inventory.AddItemWithOverflow(new ItemAmount(ticket, 1), Cloud.Shared.Game.Items.ItemSourceType.Admin, "test"));
        ben.Load();
        Search(ann, forDriver: false, mode);
        Search(ben, forDriver: false, mode);
        foreach (var player in new[] { ann, ben }) player.ApplyEvents();
        _city.Time.Advance(TimeSpan.FromSeconds(seconds));
        for (var i = 0; i < 2; i++) Assert.True(ann.Call(new StopMatchMakingCall(isSearching)).Success); // a retry: the first response was lost
        var stake = isLost ? Entry : 0;
        Assert.Equal((Purse - stake, Purse + stake), (Money(ann), Money(ben)));
        Assert.Equal((5, 6), (ann.Game.Inventory.GetAmount(ticket), ben.Game.Inventory.GetAmount(ticket))); // including the one bought beyond the limit
        Assert.True(Assert.IsType<PvpStakesStatusEvent>(Last(ben)).Error);
    }

    /// <summary>A connection that was silent may deliver calls again, long after the player has left.</summary>
    [Fact]
    public void DelayedCallsEndNeitherTheNextSearchNorItsDuel()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        for (var number = 1; number <= 2; number++)
        {
            Search(ann, forDriver: false, number: number);
            Search(ann, forDriver: true, number: 1);
            if (number == 2) ann.Call(new StopMatchMakingCall(IsSearching: true, SearchNumber: 1));
            Search(ben, forDriver: false);
            Assert.Equal(number, Assert.IsType<PvpInitializedEvent>(Last(ann)).SearchNumber);
            _city.Time.Advance(TimeSpan.FromSeconds(2));
            Assert.True(ann.Call(new StopMatchMakingCall(IsSearching: false, SearchNumber: 1)).Success);
        }
        Assert.Equal((Purse - 2 * Entry, Purse), (Money(ann), Money(ben)));
        Assert.False(Last(ben) is PvpStakesStatusEvent { Error: true });
    }

    /// <summary>The client does not know of that search, so the duel would fall through after both players have paid.</summary>
    [Fact]
    public void ADelayedCallCannotRepeatASearchThatWasCancelled()
    {
        var ann = Racer("Ann");
        Search(ann, forDriver: true, number: 1);
        ann.Call(new StopMatchMakingCall(IsSearching: true, SearchNumber: 1));
        Search(ann, forDriver: true, number: 1);
        _city.Time.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal(Purse, Money(ann));
    }

    /// <summary>A device that was asleep in a search or a duel ends it when it wakes up.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void AnEarlierDeviceCannotEndADuelOfTheCurrentOne(bool isSearching, bool isRestarted)
    {
        var (earlier, ben) = (Racer("Ann"), Racer("Ben"));
        var ann = TestClient.SignedIn(_city, earlier.InternalId);
        if (isRestarted)
        {
            _city.Restart();
            foreach (var client in new[] { ann, ben, earlier }) client.ContinueSession();
        }
        Search(ann, forDriver: false);
        earlier.Call(new StopMatchMakingCall(isSearching));
        Search(ben, forDriver: false);
        Assert.True(Assert.IsType<PvpInitializedEvent>(Last(ann)).Success);
        _city.Time.Advance(TimeSpan.FromSeconds(2));
        earlier.Call(new StopMatchMakingCall(isSearching));
        Assert.False(Last(ben) is PvpStakesStatusEvent { Error: true });
        Assert.Equal((Purse - Entry, Purse - Entry), (Money(ann), Money(ben)));
    }

    [Fact]
    public void APlayerIsReleasedFromTheDuelIfTheRaceServerStopsResponding()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
        Assert.True(Bet(started.StakesPod!.PlayerIdTurn == ann.Id ? ann : ben, started.MatchId!, 0));

        _city.Time.Advance(TimeSpan.FromMinutes(4)); // the longest possible race has not ended yet
        Assert.Equal((Purse - Entry, Purse - Entry), (Money(ann), Money(ben)));
        _city.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal((Purse, Purse), (Money(ann), Money(ben)));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        Assert.True(Assert.IsType<PvpInitializedEvent>(Last(ann)).Success);
    }

    [Fact]
    public void SearchingTwiceCountsAsOneSearch()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        for (var i = 0; i < 2; i++) Search(ann, forDriver: false); // a retry: the first response was lost
        Search(ben, forDriver: false);
        ann.ApplyEvents();

        var found = Assert.Single(ann.ReceivedEvents.OfType<PvpInitializedEvent>());
        Assert.True(found.Success);
        Search(ann, forDriver: false); // the event was lost
        Assert.Equal(found.MatchId, Assert.IsType<PvpInitializedEvent>(Last(ann)).MatchId);
    }

    [Fact]
    public void ASearchFindsAnOpponentAlsoForAClientThatPollsOnlyAfterwards()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        _city.Time.Advance(TimeSpan.FromSeconds(6));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        Assert.True(Assert.IsType<PvpInitializedEvent>(Last(ann)).Success);
    }

    /// <summary>The client repeats a request for events after six seconds, and a call after ten.</summary>
    [Fact]
    public void ALostRequestEndsNeitherTheSearchNorTheDuel()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false, "standard");
        _city.Time.Advance(TimeSpan.FromSeconds(7));
        ann.AsksForRivals = false;
        Search(ben, forDriver: false, "standard");
        _city.Time.Advance(TimeSpan.FromSeconds(11));
        var duel = Assert.IsType<PvpInitializedEvent>(Last(ann));
        ann.Call(new FetchCarStateCall(duel.MatchedPlayerIds!.Single(player => player.PlayerId != ann.Id).CarId), ben.Id);
        _city.Time.Advance(TimeSpan.FromSeconds(5));
        foreach (var player in new[] { ann, ben }) Assert.IsType<PvpServerStartedEvent>(Last(player));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void ClosingTheGameEndsTheSearch(bool startsItAgain, bool forDriver)
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver);
        if (startsItAgain) ann = TestClient.SignedIn(_city, ann.InternalId);
        else _city.Time.Advance(TimeSpan.FromSeconds(10));
        ben.ApplyEvents();
        Search(ben, forDriver: false);
        _city.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal((Purse, Purse), (Money(ann), Money(ben)));
    }

    [Fact]
    public void APlayerWhoSearchesAgainWhileTheDuelIsBeingCreatedCanLeaveIt()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        _files.OnNextWrite = () => Search(ben, forDriver: false); // Ann has just paid
        Search(ben, forDriver: false);
        ann.ApplyEvents();

        _city.Time.Advance(TimeSpan.FromSeconds(3));
        Assert.True(ben.Call(new StopMatchMakingCall()).Success);
        Assert.Equal((Purse + Entry, Purse - Entry), (Money(ann), Money(ben)));
    }

    [Fact]
    public void AFalseStartDoesNotSetARecord()
    {
        _city.Time.Sleep(TimeSpan.FromHours(7)); // at night, duels are a quarter mile long
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        ann.ApplyEvents();
        _city.Time.Advance(TimeSpan.FromMinutes(1));
        _host.End(winner: ben.Id, loserTime: 1);

        var board = ann.Call(new GetLeaderboardCall("stakes-time", int.MinValue)).Items!;
        Assert.Contains(board, row => row.PlayerId == ben.Id && row.Score == 14);
        Assert.DoesNotContain(board, row => row.PlayerId == ann.Id);

        // The car in which the time was set remains on the leaderboard.
        ben.BuyCar("offer_pomlo_tik");
        TestClient.SignedIn(_city, ben.InternalId);
        Assert.Equal(ben.Game.Cars[0].State.ExternalId, ann.Call(new GetLeaderboardCall("stakes-time", int.MinValue)).Items!.Single(row => row.PlayerId == ben.Id).Car);
        Assert.NotEqual(ben.Game.Cars[0].State.ExternalId, ann.Call(new GetLeaderboardCall("stakes-soft", int.MinValue)).Items!.Single(row => row.PlayerId == ben.Id).Car);
    }

    /// <summary>The client continues with the same session.</summary>
    [Fact]
    public void TheBoardsShowWhatWasWonBeforeACrash()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        ann.ApplyEvents();
        _city.Time.Advance(TimeSpan.FromMinutes(1));
        _host.End(winner: ben.Id);

        _city.Restart();
        foreach (var player in new[] { ann, ben }) player.SignIn();
        Assert.Contains(ann.Call(new GetLeaderboardCall("stakes-soft", int.MinValue)).Items!, row => row.PlayerId == ben.Id && row.Score == Entry);
    }

    [Fact]
    public void APlayerWhoFindsNobodyMeetsADriverOfTheCity()
    {
        var ann = Racer("Ann");
        Search(ann, forDriver: false);
        Assert.False(Assert.IsType<PvpInitializedEvent>(Last(ann)).Success);

        Search(ann, forDriver: true);
        _city.Time.Advance(TimeSpan.FromSeconds(5));
        ann.ApplyEvents();
        var started = ann.ReceivedEvents.OfType<PvpInitializedEvent>().Last();
        var driver = started.MatchedPlayerIds!.Single(player => player.PlayerId != ann.Id);
        Assert.Equal("D", _city.City.FindDriver(driver.PlayerId)!.CarClass);
        Assert.NotNull(ann.Call(new FetchCarStateCall(driver.CarId), driver.PlayerId).CarStateObject);

        // Neither side bets, so the time runs out and the race starts with the entry stakes, or with what was called.
        _city.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.IsType<PvpServerStartedEvent>(Last(ann));
        Search(ann, forDriver: true);
        Assert.Equal(PvpInitializedEvent.LastDuelRuns, Assert.IsType<PvpInitializedEvent>(Last(ann)).ErrorMessage);
        _host.End(winner: null);
        Assert.Equal(Purse, Money(ann));
        ann.AssertInSync();
    }

    /// <param name="isInTheGame">Whether the back end runs in the player's game. Otherwise it is a server, which the player cannot stop.</param>
    [Theory]
    [InlineData(false, true, true)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void OnlyStoppingYourOwnGameDuringTheRaceLosesTheStake(bool isRacing, bool isInTheGame, bool comesBack)
    {
        _city = new TestBackEnd(_files, host: _host, endsWithTheGame: isInTheGame);
        var ann = Racer("Ann");
        Search(ann, forDriver: true);
        _city.Time.Advance(TimeSpan.FromSeconds(4));
        ann.ApplyEvents();
        if (isRacing) _city.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(Purse - Entry, Money(ann));

        _city.Restart();
        var again = TestClient.SignedIn(_city, ann.InternalId);
        Assert.Equal(comesBack ? Purse : Purse - Entry, Money(again));
        Search(again, forDriver: true);
        _city.Time.Advance(TimeSpan.FromSeconds(4));
        again.ApplyEvents();
        Assert.True(again.ReceivedEvents.OfType<PvpInitializedEvent>().Last().Success);
    }

    [Fact]
    public void APlayerWithoutARaceBecauseTheDiskWasFullHasNotLeftIt()
    {
        _city = new TestBackEnd(_files, host: _host, endsWithTheGame: true);
        var ann = Racer("Ann");
        Search(ann, forDriver: true);
        _city.Time.Advance(TimeSpan.FromSeconds(4));
        ann.ApplyEvents();
        _city.Time.Advance(TimeSpan.FromMinutes(2));
        _files.OperationsUntilCrash = 0;
        _host.End(winner: null);
        _files.OperationsUntilCrash = null;
        ann.Load();
        _city.Time.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(Purse, Money(ann));
    }

    [Fact]
    public void APlayerIsReleasedFromADuelThatEndedByARequestThatFailed()
    {
        var ann = Racer("Ann");
        for (var touches = 0; touches < 8; touches++)
        {
            ann.AsksForRivals = false;
            Search(ann, forDriver: true);
            _city.Time.Advance(TimeSpan.FromSeconds(5));
            Assert.NotNull(Match(ann));
            _files.OperationsUntilCrash = touches;
            _ = TryTo(() => TestClient.SignedIn(_city, ann.InternalId));
            _files.OperationsUntilCrash = null;
            _city.Time.Advance(TimeSpan.FromSeconds(20));
            Assert.True(Match(ann) is null, $"Still in the duel after {touches} touches");
            ann = TestClient.SignedIn(_city, ann.InternalId);
            Assert.Equal(Purse, Money(ann));
        }
    }

    [Fact]
    public void ARaceTakesPlaceEvenIfTheDiskBecomesFullWhenItStarts()
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        Search(ann, forDriver: false);
        Search(ben, forDriver: false);
        foreach (var player in new[] { ann, ben }) player.ApplyEvents();
        _host.OnStart = () => _files.OperationsUntilCrash = 0;
        _city.Time.Advance(TimeSpan.FromMinutes(1));
        foreach (var player in new[] { ann, ben }) Assert.IsType<PvpServerStartedEvent>(Last(player));

        _files.OperationsUntilCrash = null;
        _host.End(winner: ben.Id);
        Assert.Equal((Purse - Entry, Purse + Entry), (Money(ann), Money(ben)));
    }

    public static TheoryData<string, bool> Stops
    {
        get
        {
            var stops = new TheoryData<string, bool>();
            foreach (var moment in new[] { "bet", "race", "finish", "leave" }) stops.Add(moment, true);
            foreach (var moment in new[] { "finish", "leave" }) stops.Add(moment, false);
            return stops;
        }
    }

    /// <param name="isKilled">Whether the back end crashes at one of its disk operations; otherwise, the disk is full for a while.</param>
    [Theory, MemberData(nameof(Stops))]
    public void TheStakesOfBothPlayersAreNeverLost(string moment, bool isKilled)
    {
        var (ann, ben) = (Racer("Ann"), Racer("Ben"));
        for (var life = 0; life < 24; life++)
        {
            var before = Money(ann) + Money(ben);
            foreach (var player in new[] { ann, ben }) Search(player, forDriver: false);
            var started = Assert.IsType<PvpInitializedEvent>(Last(ann));
            var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
            Assert.True(Bet(first, started.MatchId!, 200));
            if (moment == "bet") _files.OperationsUntilCrash = life;
            _ = TryTo(() => Bet(second, started.MatchId!, moment == "leave" ? 300 : 200)); // the player who leaves has already bet something
            if (moment == "race") _files.OperationsUntilCrash = life;
            _city.Time.Advance(TimeSpan.FromSeconds(3));
            if (moment is "finish" or "leave") _files.OperationsUntilCrash = life;
            if (moment == "finish") _host.End(life % 2 == 0 ? ann.Id : ben.Id);
            if (moment == "leave") _ = TryTo(() => (life % 2 == 0 ? ann : ben).Call(new StopMatchMakingCall()));

            _files.OperationsUntilCrash = null;
            if (isKilled)
            {
                _city.Restart();
                (ann, ben) = (TestClient.SignedIn(_city, ann.InternalId), TestClient.SignedIn(_city, ben.InternalId));
            }
            else
            {
                _city.Time.Advance(TimeSpan.FromSeconds(10));
                if (moment == "finish") Assert.Null(Match(ann));
            }
            ann.Load();
            ben.Load();
            Assert.True(before == Money(ann) + Money(ben), $"{before} coins became {Money(ann)} and {Money(ben)} after {life} touches");
        }
    }

    private object? Match(TestClient player) => _city.Core.RunForPlayer(player.Id, new CallContext(), request => request.Record.Match);

    private static bool TryTo(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (e is Xunit.Sdk.XunitException or IOException)
        {
            return false; // the back end no longer responds
        }
    }

    /// <summary>A player with a car, 10,000 coins, and the right to race for stakes.</summary>
    private TestClient Racer(string name)
    {
        var player = TestClient.SignedIn(_city);
        player.BuyCar();
        _city.Grant(player, game =>
        {
            game.PlayerState.Name = name;
            game.GrantedUnlocks.AddRange(["duels", "stakes"]);
            var soft = TestBackEnd.Rules.GetItem("soft")!;
            game.Inventory.AddItem(new ItemAmount(soft, Purse - game.Inventory.GetAmount(soft)), Cloud.Shared.Game.Items.ItemSourceType.Admin, "test");
        });
        player.Load();
        return player;
    }

    private void Spend(TestClient player, int coins)
    {
        _city.Grant(player, game => game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem("soft"), -coins), Cloud.Shared.Game.Items.ItemSourceType.Admin, "test"));
        player.Load();
    }

    private static void Search(TestClient player, bool forDriver, string mode = "stakes", long number = 0) =>
        player.Call(new StartMatchMakingCall(new PlayerRaceDetails(player.Id, player.Game.Cars[0].Id), mode, forDriver, number));

    private static object Last(TestClient player)
    {
        player.ApplyEvents();
        return player.ReceivedEvents.Last(evt => evt is Cloud.Shared.Aggregates.IAggregateEvent<PvpAggregate>);
    }

    private static int Money(TestClient player)
    {
        player.ApplyEvents();
        return (int)player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
    }

    private static bool Bet(TestClient player, string matchId, int coins, int? turn = null) => player.Send(
        new PvpMakeStakeCommand(matchId, player.Id, new ItemAmount(TestBackEnd.Rules.GetItem("soft"), coins)) { Turn = turn }, PvpAggregate.GetAddress(matchId)).IsSuccess;

    private sealed class FakeHost : IRaceHost
    {
        private DuelRace _race = null!;
        private Action<DuelOutcome> _ended = null!;

        public RaceAddress Address { get; private set; } = null!;

        public Action OnStart { get; set; } = static () => { };

        public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
        {
            OnStart();
            (_race, _ended) = (race, ended);
            return Address = new RaceAddress("127.0.0.1", 5001, race.Seats.Where(seat => !seat.IsDriver).ToDictionary(seat => seat.PlayerId, seat => "key of " + seat.PlayerId));
        }

        public void End(string? winner, float loserTime = 15) => _ended(new DuelOutcome(_race.MatchId, winner is null ? null : new RaceResult(_race.MatchId, winner,
            [.. _race.Seats.Select(seat => new PlayerRaceResultDetails(seat.PlayerId, seat.PlayerId == winner ? 14 : loserTime, 0, "GOOD", 0, ["GOOD"], seat.CarObjectId))])));
    }
}
