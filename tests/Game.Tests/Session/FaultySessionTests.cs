using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Tests.Session;

/// <summary>The whole road over a connection that loses, doubles and delays.</summary>
[Trait("Length", "long")]
public class FaultySessionTests
{
    private static readonly string[] Steps = ["garage", "race", "shop"];

    [Fact]
    public void BothCopiesEndEqualAndEachGiftComesOnce()
    {
        using var game = TestSession.With(cars: ["mizara_kado", "velletto_sparra"], soft: 1_000_000);
        var gems = TestContent.Balance.Get<GameBalance>().Items.First(item => item.Name == "hard");
        for (var seed = 0; seed < 40; seed++)
        {
            var random = new Random(seed);
            var before = Services.User.Game.Inventory.GetAmount(gems);
            var (open, gifts) = (new List<Task>(), new List<Task>());
            var broken = 0; // a command is given up after the fourth time
            game.Link.OnCall = _ => broken < 3 && random.Next(3) == 0 ? broken++ % 2 == 0 ? Fault.Lost : Fault.AnswerLost : Passes();
            game.Link.OnEvent = () => random.Next(8) switch { 0 => Fault.Lost, 1 => Fault.Doubled, 2 => Fault.Late, _ => Fault.None };
            Fault Passes()
            {
                broken = 0;
                return random.Next(4) == 0 ? Fault.Late : Fault.None;
            }

            for (var i = 0; i < 25; i++)
            {
                switch (random.Next(9))
                {
                    case 0: open.Add(Services.User.Execute(new PlayerResetTutorialCommand())); break;
                    case 1: open.Add(Services.User.Execute(new PlayerSelectCarCommand(Services.User.Game.Cars[random.Next(2)].Id))); break;
                    case 2: open.Add(Services.User.ReloadState()); break;
                    case 4: open.Add(Upgrade(Services.User.Game.Cars[random.Next(2)])); break;
                    case 5: game.Time.Advance(TimeSpan.FromMinutes(random.Next(20))); break; // jobs end, and calls take too long
                    case 3:
                        // Comes as an event of the back end: it was never executed here.
                        gifts.Add(Services.User.AggregateClient.Execute(
                            Services.User.CreateEnvelop(new AdminAdjustCurrencyCommand(new ItemAmount(gems, 1), ""))));
                        break;
                    default: open.Add(Services.User.Execute(new PlayerFinishTutorialCommand(Steps[random.Next(3)]))); break;
                }
                game.Run(random.Next(4) / 10.0);
            }

            game.Run(Task.WhenAll(open.Concat(gifts).Select(task => task.TryExecute())));
            game.Link.OnCall = _ => Fault.None;
            game.Link.OnEvent = () => Fault.None;
            // Whoever missed the last event hears of it with the next answer.
            game.Run(Services.User.Execute(new PlayerResetTutorialCommand()));
            game.AssertSame();
            // One whose answer took too long may have come all the same.
            Assert.InRange(Services.User.Game.Inventory.GetAmount(gems) - before, gifts.Count(gift => gift.IsCompletedSuccessfully), gifts.Count);
        }
    }

    private static Task Upgrade(CarStateObject car) => car.State.AllAvailableToInstallUpgrades.FirstOrDefault() is { } upgrade
        ? Services.Server.MethodExecutor.StartCarUpgrade(Services.User.Game.PlayerId, car.Id, upgrade.Name, WorkshopType.UserWorkshop)
        : Task.CompletedTask;
}
