using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

public sealed class SignInTests : IDisposable
{
    private readonly TestCity _city = new();

    public void Dispose() => _city.Dispose();

    [Fact]
    public void APlayerBeginsAndIsFoundAgain()
    {
        var first = TestClient.SignedIn(_city);
        first.AssertSame();
        Assert.Equal(1000, first.Game.Inventory.GetAmount(TestCity.Rules.GetItem("soft")!));
        Assert.NotEmpty(first.Game.PlayerState.MissionsState.Missions);

        Assert.True(first.Execute(new PlayerFinishTutorialCommand("first")).IsSuccess);
        first.AssertSame();

        _city.Restart();
        var again = TestClient.SignedIn(_city, first.InternalId);
        Assert.Equal((first.Id, first.Game.PlayerState.Name), (again.Id, again.Game.PlayerState.Name));
        Assert.Equal(["first"], again.Game.PlayerState.TutorialSteps);
        again.AssertSame();
    }
}
