using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>The program from its first scene on, with a real back end in memory.</summary>
internal sealed class StartedGame : IDisposable
{
    private readonly BackEndCore _core;
    private readonly string _folder = Directory.CreateTempSubdirectory("game-").FullName;

    /// <param name="connect">Receives the working connection. Exceptions that it throws are passed on.</param>
    /// <param name="publisher">Manages accounts outside of the game.</param>
    public StartedGame(bool isGrownUp = true, Func<IBackEndLink, IBackEndLink>? connect = null, IPublisher? publisher = null)
    {
        _core = new(new()
        {
            Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars, Files = new MemoryFolder(), AllowsAdminCommands = true,
            Publisher = publisher,
        });
        Stage = new();
        AppData.UseForThisGame(_folder);
        var link = new InProcessLink(_core);
        Services.Create(() => Task.Run(() => connect?.Invoke(link) ?? link), TimeProvider.System);
        Services.Settings.AgeIsVerified = isGrownUp;
        Scenes.Load("Bootstrap");
    }

    public GameStage Stage { get; }

    /// <summary>Starts at the title page, with a player who has completed the lesson.</summary>
    public static StartedGame AtTitlePage(params string[] cars)
    {
        var game = new StartedGame(isGrownUp: false);
        game.Stage.Until(() => Screens.CurrentScreen is AgeGateScreen { IsActive: true });
        foreach (var asset in cars)
        {
            var car = TestContent.Balance.Get<GameBalance>().Cars.First(car => car.AssetName == asset);
            game.Stage.Finish(Services.User.Execute(new AdminGrantOrvaneItemCommand(car.Id, "")));
        }
        if (cars is not []) game.Stage.Finish(Services.User.ReloadUser());
        if (Services.User.Game.Cars is [var first, ..]) game.Stage.Finish(Services.User.Execute(new PlayerSelectCarCommand(first.Id)));
        game.Stage.Finish(Services.User.Execute(new PlayerFinishTutorialCommand(Tutorial.TutorialSettingsAsset.TutorialFirstRace)));
        AgeGateScreen.Screen.View!.Slider.Value = 30;
        AgeGateScreen.GetPresenter().OnCloseButton();
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        return game;
    }

    public void Dispose()
    {
        Services.User.Dispose();
        Stage.Dispose();
        _core.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
