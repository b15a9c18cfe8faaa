namespace Vantra.Tests;

public sealed class ParticleTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void AStoppedSystemLetsItsParticlesFinish()
    {
        var smoke = Add(new() { Material = new((Shader?)null), Rate = 100, StartLifetime = .5f, MaxParticles = 30 });

        Run(1);
        Assert.Equal((true, 30), (smoke.IsPlaying, smoke.ParticleCount));

        smoke.Stop();
        Run(.25f);
        Assert.True(smoke is { IsPlaying: true, ParticleCount: > 0 });
        Run(.5f);
        Assert.True(smoke is { IsStopped: true, ParticleCount: 0 });
    }

    [Fact]
    public void WithoutLoopingACycleIsFinishedAndNotRepeated()
    {
        var burst = Add(new() { Material = new((Shader?)null), Rate = 0, Burst = 5, StartLifetime = 10, Duration = .5f });
        burst.IsLooping = false;

        Run(2);

        Assert.Equal(5, burst.ParticleCount);
    }

    [Fact]
    public void PlayingARunningSystemDoesNotRestartIt()
    {
        var burst = Add(new() { Material = new((Shader?)null), Rate = 0, Burst = 5, StartLifetime = 10, Duration = 5 });
        Run(.1f);

        burst.Play();
        Run(.1f);

        Assert.Equal(5, burst.ParticleCount);
    }

    private static ParticleSystem Add(ParticleSystem system)
    {
        Scenes.Active.Add(new SceneObject("effect") { system });
        return system;
    }

    private void Run(float seconds)
    {
        for (var time = 0f; time < seconds; time += .05f) _loop.Step(.05f);
    }

    [Fact]
    public void StoppingAPausedSystemLetsItsParticlesFinish()
    {
        var smoke = Add(new() { Material = new((Shader?)null), Rate = 100, StartLifetime = .5f });
        Run(.2f);
        smoke.Pause();
        smoke.Stop();
        Run(1);

        Assert.True(smoke is { IsStopped: true, ParticleCount: 0 });
    }

    [Fact]
    public void ACopyOfARunningSystemOnlyShowsItsOwnParticles()
    {
        var smoke = Add(new() { Material = new((Shader?)null) });
        Run(.2f);
        var copy = smoke.Object.Copy();
        Scenes.Active.Add(copy);

        Assert.Single(copy.GetAll<MeshRenderer>());
    }
}
