namespace Vantra.Tests;

public sealed class DependencyInjectorTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private class Engine : IDisposable
    {
        public bool IsGone { get; private set; }
        public void Dispose() => IsGone = true;
    }

    private class Chassis
    {
        [Inject] private readonly Engine _engine = null!;
        public Engine Engine => _engine;
    }

    private sealed class Car : Chassis
    {
        public Engine? Started { get; private set; }
        private void PostConstruct() => Started = Engine;
    }

    private sealed class Hen { [Inject] public Egg Egg = null!; }
    private sealed class Egg { [Inject] public Hen Hen = null!; }

    private sealed class Late
    {
        public static bool IsReady { get; set; }
        public Late() { if (!IsReady) throw new InvalidDataException("not yet"); }
    }

    [Fact]
    public void OneInstanceOfEachTypeIsCreatedAndDisposedWithTheGame()
    {
        var car = DependencyInjector.Resolve<Car>();
        Assert.Same(car, DependencyInjector.Resolve<Car>());
        Assert.Same(DependencyInjector.Resolve<Engine>(), car.Started);

        var (old, tuned) = (car.Engine, new Engine());
        DependencyInjector.ReplaceComponent(tuned);
        Assert.Same(tuned, car.Engine);
        Assert.True(old.IsGone);

        _loop.Dispose();
        Assert.True(tuned.IsGone);
    }

    [Fact]
    public void ACircularDependencyIsReportedAndAFailedCreationCanBeRetried()
    {
        Assert.Equal("Cyclic dependency detected in Hen", Assert.Throws<InvalidOperationException>(DependencyInjector.Resolve<Hen>).Message);
        Assert.Throws<InvalidDataException>(DependencyInjector.Resolve<Late>);
        Late.IsReady = true;
        Assert.NotNull(DependencyInjector.Resolve<Late>());
    }
}
