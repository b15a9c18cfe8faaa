/*
 * Visits the game's screens with one car and checks that they print the same numbers. The car is
 * first given an upgrade, wear and tuning; then its figures are read once, partly from the garage
 * card and partly from the services, and become the expected texts. Open brings up each later
 * screen and waits for its type, and Check searches the texts of its active labels. Services and
 * Screens are static, so the visit has to live for the whole test and is disposed after it.
 */
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Money, car figures and ranks must be the same on all screens, because players compare them.</summary>
public sealed class FigureConsistencyTests : IDisposable
{
    private readonly GarageVisit _visit = new(soft: 12_345, "kettra_boxen");

    public void Dispose() => _visit.Dispose();

    /// <summary>
    /// Collected anew at each read, so keep a copy for one consistent look at the screen. Label
    /// markup is stripped first, as a tag in the middle of a number would hide it from the search.
    /// </summary>
    private static string[] Texts =>
    [
        .. Seen<Label>().Select(static label => Plain(label.Text)), .. Seen<NumberLabel>().Select(static figure => figure.Number),
    ];

    [Fact]
    public void AllScreensShowTheSameFigures()
    {
        WearTuneAndUpgrade();
        Open<GarageScreen>(GarageScreen.Open());
        var card = Screens.CurrentScreen!.Object.GetAllBelow<CarDescriptionView>().First();
        _visit.Stage.Until(() => card.Stats[0].Figure.Number != "–"); // the times are being simulated
        var (time, power, weight, grip) = (card.Stats[0].Figure.Number, card.Stats[1].Figure.Number, card.Stats[2].Figure.Number, card.Stats[3].Figure.Number);
        var car = Services.User.CurrentCar!.Id;
        var rating = Amounts.Format(CarCalculation.GetUpgradeRating(car));
        // Wear was set to .869, so 86% expects truncation, where rounding would give 87%. The
        // balance is read after the upgrade, not assumed to be still 12,345.
        var (coins, condition) = (Amounts.Format((int)Coins), "86%");
        Check(coins, condition, rating);

        Open<CarUpgradeScreen>(CarUpgradeScreen.Open(car, Services.UserWorkshop));
        Check(coins, rating, power, weight, grip);
        Assert.Equal(2, Texts.Count(text => text == rating)); // on the car's card and below its figures
        Open<DurabilityScreen>(DurabilityScreen.OpenForCar(car, Services.UserWorkshop));
        Check(coins, condition);
        Open<MainScreen>(MainScreen.Open());
        // The time may appear some frames after the screen opens, and Check does not wait, so it
        // has to be awaited here.
        _visit.Stage.Until(() => Texts.Any(text => text.Contains(time, StringComparison.Ordinal)));
        Check(coins, condition, rating, time);
        Open<StartRaceScreen>(StartRaceScreen.Open());
        Check(coins, condition, rating);
        Open<CampaignClassesScreen>(CampaignClassesScreen.Open());
        Check(coins, condition, rating);
    }

    private static IEnumerable<T> Seen<T>() where T : Component => Screens.CurrentScreen!.Object.GetAllBelow<T>().Where(static part => part.Object.ActiveInHierarchy);

    private static decimal Coins => Services.User.Inventory!.GetAmount(Services.Balance.GetItem("soft")!);

    private static string Plain(string text) => System.Text.RegularExpressions.Regex.Replace(text, "<[^>]*>", "");

    /// <summary>Sets values with fractions, which one screen could round and another one truncate, and tuning, which one could leave out.</summary>
    private void WearTuneAndUpgrade()
    {
        var car = Services.User.CurrentCar!;
        Open<CarUpgradeScreen>(CarUpgradeScreen.Open(car.Id, Services.UserWorkshop));
        _visit.Stage.Run(.6); // a quick second press does nothing
        _visit.Press(Key.Return);
        // Pending upgrades are left out of the count, so the rating read later already includes
        // the engine upgrade.
        _visit.Stage.Until(() => car.State.UpgradesState.CountInstalled(QVX.SerializationData.Balance.Impl.UpgradeType.Engine, includePending: false) == 1);
        Services.User.CurrentCar!.State.DurabilityState.SetDurabilityPercentage(.869);
        Services.User.Execute(new CarTuningState.TuningCommand(car.Id, typeof(CarTuningPowerTractionState), .5m));
    }

    private void Open<T>(Task opening) where T : BaseScreen
    {
        _visit.Stage.Finish(opening);
        _visit.Wait<T>();
    }

    private static void Check(params ReadOnlySpan<string> figures)
    {
        var texts = Texts;
        foreach (var figure in figures)
            Assert.True(texts.Any(text => text.Contains(figure, StringComparison.Ordinal)), $"{Screens.CurrentScreen!.GetType().Name} does not show {figure}, but {string.Join(" | ", texts)}");
    }
}
