using System.Reflection;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Session;

/// <summary>Screens are opened and closed while the player and the services stay, so event handlers must be removed with their screen.</summary>
[Trait("Length", "long")]
public sealed class HandlerTests
{
    [Fact]
    public void NoScreenKeepsEventHandlersAfterClosing()
    {
        using var stage = new ScreenStage();
        using var game = TestSession.With(cars: ["kettra_boxen", "mizara_kado"], soft: 5000);
        Services.MakeGameServices();
        game.Run(Services.User.ReloadUser());
        game.Run(1);
        game.Run(ScreenA.Open());

        foreach (var screen in LeftoverTests.AllScreens.Select(row => row.Data))
        {
            OpenAndClose(screen);
            var before = Count();
            OpenAndClose(screen);
            OpenAndClose(screen);
            Assert.Equal((screen, before), (screen, Count()));
        }

        void OpenAndClose(Type screen)
        {
            stage.Finish((Task)Call(screen, nameof(Screens.PushAndOpen)));
            game.Run(.2);
            stage.Finish((Task)Call(screen, nameof(Screens.PopScreen)));
            game.Run(.5);
        }
    }

    private static object Call(Type screen, string operation) => typeof(Screens).GetMethods()
        .First(method => method.Name == operation && method.IsGenericMethod).MakeGenericMethod(screen).Invoke(null, null)!;

    private static string Count()
    {
        object[] services =
        [
            Services.User, Services.Server, Services.Club, Services.Dealer, Services.NftInventory, Services.UserWorkshop, Services.MissionsProcessor,
            Services.ShopService,
        ];
        var events = from service in services
                     from field in service.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                     let handlers = (field.GetValue(service) as Delegate)?.GetInvocationList().Length
                     where handlers > 0
                     select $"{service.GetType().Name}.{field.Name} {handlers}";
        return string.Join('\n', events);
    }
}
