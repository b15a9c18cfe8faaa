using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using QVX.UI.InventoryAmount;
using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

public sealed class HoldingsTests : IDisposable
{
    private readonly WidgetStage _stage = new("selvane_aurel");

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(3, 4, true, true)]
    [InlineData(3, 3, false, true)]
    [InlineData(5, 5, false, false)]
    public void TicketsShowWhetherThereAreEnoughAndWhetherMoreRegenerate(int held, int cost, bool isNotEnough, bool isFilling)
    {
        _stage.Player.SetAmount("ticket_duel", held);
        QVX.UI.InventoryTicketStorage.ItemWidgetPresenter presenter = new();
        presenter.Setup(_stage.Player.Game.GameBalance.GetItem("ticket_duel")!, cost);
        presenter.UpdateModel();

        var model = presenter.Model;
        Assert.Equal(($"{held}", "5", isNotEnough, isFilling, isFilling), (model.Amount, model.MaxAmount, model.IsNotEnough, model.IsFilling, model.Timer > TimeSpan.Zero));
    }

    [Theory]
    [InlineData("1:30:00", "2h", "2 Std.")]
    [InlineData("1:00:00", "60m", "60 Min.")]
    [InlineData("0:30:10", "31m", "31 Min.")]
    [InlineData("0:00:45", "00m 45s", "00:45")]
    public void TheTimeToTheNextTicketIsShort(string time, params string[] texts)
    {
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        Assert.Equal(texts, new[] { 0, 5 }.Select(language =>
        {
            Locales.Selected = Locales.All[language];
            return new TicketStorageItem().FormatTime(TimeSpan.Parse(time));
        }));
    }

    [Theory]
    [InlineData("23:10:00", "New missions in 23h 10m")]
    [InlineData("0:00:40", "New missions in 00:40")]
    public void TheTimeToNewMissionsCountsSecondsInTheEnd(string left, string text)
    {
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        Locales.Selected = Locales.All[0];
        DailyMissionsProgressView day = new();
        _stage.Add(day, day.Build(Place.Size(1792, 200))).Repaint(new() { TimeLeft = TimeSpan.Parse(left) });
        Assert.Equal(text, day.Object.Find("time")!.Get<Label>()!.Text);
    }

    [Theory]
    [InlineData("en", "2.5%")]
    [InlineData("de", "2,5\u00A0%")]
    [InlineData("fr", "2,5\u00A0%")]
    [InlineData("it", "2,5%")]
    [InlineData("ja", "2.5%")]
    public void APercentageIsFormattedForTheLanguage(string language, string text)
    {
        Locales.Selected = Locales.All.Single(locale => locale.Code == language);
        Assert.Equal(text, Amounts.FormatPercent(2.5f));
    }

    [Fact]
    public void AnAmountFollowsItsItemAndScreensSelectTheVisibleOnes()
    {
        InventoryAmountItem soft = new() { ItemName = "soft" }, energy = new() { ItemName = "energy", IsAlwaysVisible = false };
        InventoryItemsActivator activator = new();
        _stage.Add(activator, new("holdings") { activator, soft.Build(Place.Size(232, 48)), energy.Build(Place.Size(232, 48)) });
        _stage.Player.SetAmount("soft", 48_250);
        Screens.ReportChange();
        _stage.Settle();
        Assert.Equal(("48,250", "Icon_SoftCoin"), (soft.Label.Text, soft.IconName));

        activator.Setup([]);
        Assert.Equal((true, false), (soft.Object.ActiveSelf, energy.Object.ActiveSelf));
        activator.Setup([new ItemAmount(_stage.Player.Game.GameBalance.GetItem("energy"), 1)]);
        Assert.True(energy.Object.ActiveSelf);
    }

    [Fact]
    public void ARaceCardShowsTheCostOfTheRace()
    {
        var balance = _stage.Player.Game.GameBalance;
        var car = _stage.Player.CurrentCarBalance;
        var divisions = new RaceModeModel(balance.GetRaceByMode(RaceMode.Divisions), car, isUnlocked: true);
        _stage.Player.SetAmount("ticket_division", divisions.TicketCost);
        divisions.Update();
        Assert.False(divisions.IsNotEnoughTicket);
        _stage.Player.SetAmount("ticket_division", divisions.TicketCost - 1);
        divisions.Update();
        Assert.True(divisions.IsNotEnoughTicket);

        var free = new RaceModeModel(balance.GetRaceByMode(RaceMode.Trial), car, isUnlocked: true);
        free.Update();
        Assert.Equal((null, "", false), (free.Ticket, free.TicketCostText, free.IsNotEnoughTicket));
    }
}
