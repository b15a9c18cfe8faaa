using QVX.Net;

namespace QVX.Race;

/// <summary>Client or server of a networked race: an updater on a main loop, with a transport.</summary>
public abstract class RaceUpdater<T>(IMainLoop loop) where T : IUpdateMainLoop, new()
{
    public T Updater { get; } = new();

    public IMainLoop Loop { get; private set; } = loop;

    public abstract NetCommon Net { get; }

    /// <summary>Starts ticking, on <paramref name="loop"/> when one is given.</summary>
    protected void RunLoop(IMainLoop? loop)
    {
        Loop = loop ?? Loop;
        Loop.Run(Net, Updater);
    }

    /// <summary>Stops the loop and the transport. Callers do not have to wait for it.</summary>
    public virtual async Task Stop()
    {
        await Loop.Stop();
        Net.Stop();
    }
}
