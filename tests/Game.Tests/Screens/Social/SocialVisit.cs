using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>A player who has unlocked clubs and duels, with a real back end. Tests only use the keyboard.</summary>
internal sealed class SocialVisit : IDisposable
{
    private readonly ScreenStage _stage = new();

    static SocialVisit()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public SocialVisit(decimal soft = 20_000, decimal hard = 100, IRaceHost? raceHost = null, ManualTime? time = null, TestSession? host = null)
    {
        Game = TestSession.With(cars: ["tessik_nimbo"], soft, raceHost, time, host);
        var balance = Services.Balance;
        Game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces[^1]) }));
        Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(balance.ItemMapping.HardCurrencyItem, hard - Hard), "")));
        Services.MakeGameServices();
        Game.Run(Services.User.ReloadUser());
        Game.Run(Services.Club.AwaitInit());
        Scenes.Load("Test/Empty"); // loads what the game provides in its first scene; the screen manager already exists
        Errors.Clear();
        Game.Run(ScreenA.Open());
    }

    public TestSession Game { get; }
    public List<string> Errors => _stage.Errors;

    public static decimal Soft => Amount("soft");
    public static decimal Hard => Amount("hard");

    private static decimal Amount(string item) => Services.User.Game.Inventory.GetAmount(Services.Balance.GetItem(item)!);

    public void Until(Func<bool> condition) => TestWait.Until(condition, Game.Step, Errors);

    /// <summary>Waits until the screen has settled and can be used.</summary>
    public void Wait<T>() where T : BaseScreen
    {
        Until(() => Screens.CurrentScreen is T { IsActive: true, Planimator: null or { Playing: false } } && Screens.IsInputEnabled);
        if (Screens.CurrentScreen is ConfirmPopup) Game.Run(.3); // a quick second press confirms nothing
    }

    public void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input.Feed(InputEvent.Press(key));
            Game.Step();
            Input.Feed(InputEvent.Release(key));
            Game.Step();
        }
    }

    public void Press(Control control)
    {
        Until(() => control.IsUsable && Screens.IsInputEnabled);
        if (control is Button { RestsAtFirst: true }) Game.Run(.5);
        UserInterface.Current.Select(control);
        Press(Key.Return);
    }

    public void Type(string text)
    {
        Input.Feed(InputEvent.Type(text));
        Game.Step();
    }

    public void Dispose()
    {
        Game.Dispose();
        _stage.Dispose();
    }
}
