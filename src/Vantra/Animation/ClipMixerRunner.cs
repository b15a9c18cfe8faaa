namespace Vantra;

/// <summary>Writes the poses of all running mixers once a frame, after their owners have set the times.</summary>
internal sealed class ClipMixerRunner
{
    public const int Order = 100;

    private readonly List<(ClipMixer Mixer, int Depth)> _running = [], _newcomers = [];

    public ClipMixerRunner() => GameLoop.Current.Register(FrameStage.Animation, Order, Run);

    public void Add(ClipMixer mixer)
    {
        var depth = 0;
        for (var above = mixer.Root.Parent; above != null; above = above.Parent) depth++;
        _newcomers.Add((mixer, depth));
    }

    private void Run()
    {
        AddNewcomers();
        var kept = 0;
        for (var i = 0; i < _running.Count; i++)
        {
            var entry = _running[i];
            if (!entry.Mixer.Running || !entry.Mixer.Root.Exists()) continue;
            _running[kept++] = entry;
            if (!entry.Mixer.Root.ActiveInHierarchy) continue;
            try { entry.Mixer.Evaluate(); }
            catch (Exception e) { Log.Error(e, entry.Mixer.Root); }
            if (entry.Mixer.StopsAfterPose) entry.Mixer.Running = false;
        }
        _running.RemoveRange(kept, _running.Count - kept);
    }

    private void AddNewcomers()
    {
        foreach (var newcomer in _newcomers)
        {
            // A mixer that was stopped and started again since the last frame is still in the list.
            if (_running.Exists(entry => entry.Mixer == newcomer.Mixer)) continue;
            var index = _running.FindIndex(entry => entry.Depth > newcomer.Depth);
            _running.Insert(index < 0 ? _running.Count : index, newcomer);
        }
        _newcomers.Clear();
    }
}
