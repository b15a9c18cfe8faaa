using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Tests;

/// <summary>A player who has just signed in for the first time, with all services and a real back end.</summary>
internal sealed class NewPlayerGame : IDisposable
{
    private readonly ScreenStage _stage = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("evening-").FullName;

    public NewPlayerGame(bool signsIn = true, IRaceHost? raceHost = null, bool checksRaces = false)
    {
        AppData.UseForThisGame(_folder); // other tests modify the shared data folder
        Session = TestSession.Empty(raceHost: raceHost, checksRaces: checksRaces);
        Services.MakeGameServices();
        if (signsIn) SignIn();
    }

    public TestSession Session { get; }
    public static GameContext Player => Services.User.Game;

    public void Dispose()
    {
        Session.Dispose();
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    public void SignIn()
    {
        Session.SignIn();
        Session.Run(1);
    }

    /// <summary>Kills the game and starts it again.</summary>
    public void Restart(bool signsIn = true)
    {
        Session.Restart();
        Services.Set(new RaceEvents());
        Services.MakeGameServices();
        if (signsIn) SignIn();
    }

    public static Item Item(string name) => Player.GameBalance.GetItem(name)!;
    public static decimal Amount(string name) => Player.Inventory.GetAmount(Item(name));

    public void Give(string item, decimal amount) =>
        Session.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(Item(item), amount), "")));

    public void BuyFirstCar()
    {
        Assert.True(Session.Run(Services.Dealer.PurchaseCar(Services.Dealer.GetAllCarsForSale(Services.User).Single())));
        Session.Run(1);
    }

    /// <summary>Wins the first race of the campaign, with the same calls as the game.</summary>
    public void WinRace()
    {
        var mode = Array.Find(Player.GameBalance.RaceModes, mode => mode.Mode == RaceMode.Campaign)!;
        Session.Run(Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1))));
        var start = Session.Run(Services.Server.StartRace(mode.Name, mode.Mode));
        Assert.True(start.Success);
        Session.Run(20);
        Session.Run(Services.Server.FinishRace(start.RaceId!, 14.2f, CarRaceStats.Empty, win: true));
        Services.RaceEvents.RaiseRaceEnd(new() { RaceId = start.RaceId!, Settings = new() { RaceBalance = mode }, PlayerTime = 14.2f, IsWin = true });
        Session.Run(1);
    }
}
