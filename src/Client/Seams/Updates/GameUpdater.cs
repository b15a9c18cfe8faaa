using Vantra;

namespace QVX;

/// <summary>A service that does something in every frame.</summary>
public interface IUpdater
{
    void Update();
}

/// <summary>A service that does something every 0.02 s of game time.</summary>
public interface IFixedUpdater
{
    void FixedUpdate();
}

/// <summary>Updates services, which are not components themselves. Survives scene changes.</summary>
public sealed class GameUpdater : Component
{
    // Copied on write: services may be added or removed while these are iterated.
    private IUpdater[] _updaters = [];
    private IFixedUpdater[] _fixedUpdaters = [];

    private sealed class Shared
    {
        public GameUpdater? Updater { get; set; }
    }

    /// <summary>Returns this game's updater, and creates it on first use.</summary>
    public static GameUpdater Create()
    {
        var shared = GameLoop.Current.Part<Shared>();
        if (shared.Updater.Exists()) return shared.Updater;
        shared.Updater = new();
        Scenes.Persistent.Add(new SceneObject("Updater") { shared.Updater });
        return shared.Updater;
    }

    /// <returns>False when it was added already.</returns>
    public bool Add(IUpdater updater) => Add(ref _updaters, updater);
    public bool Add(IFixedUpdater updater) => Add(ref _fixedUpdaters, updater);

    /// <returns>False when it was not registered.</returns>
    public bool Remove(IUpdater updater) => Remove(ref _updaters, updater);
    public bool Remove(IFixedUpdater updater) => Remove(ref _fixedUpdaters, updater);

    protected override void Update()
    {
        foreach (var updater in _updaters)
        {
            try { updater.Update(); }
            catch (Exception e) { Log.Error(e, this); }
        }
    }

    protected override void FixedUpdate()
    {
        foreach (var updater in _fixedUpdaters)
        {
            try { updater.FixedUpdate(); }
            catch (Exception e) { Log.Error(e, this); }
        }
    }

    private static bool Add<T>(ref T[] all, T updater) where T : class
    {
        if (all.Contains(updater, ReferenceEqualityComparer.Instance)) return false;
        all = [.. all, updater];
        return true;
    }

    private static bool Remove<T>(ref T[] all, T updater) where T : class
    {
        var count = all.Length;
        all = [.. all.Where(other => !ReferenceEquals(other, updater))];
        return all.Length < count;
    }
}

public static partial class Services
{
    public static GameUpdater Updater => GameUpdater.Create();
}
