namespace Vantra;

/// <summary>
/// Skips frames that would look like the one in the window: on a static page, the machine stays quiet. The game
/// itself is updated in every frame.
/// </summary>
public sealed class IdleFrameSkipper
{
    // Pictures per second: the most without focus, and the fewest in any case, for what begins to move without a request to draw.
    private const double RateWithoutFocus = 10, MinimumRate = 5;

    /// <summary>Share of the window's height that slow movement covers in a second: one picture for each pixel is enough.</summary>
    private const double SlowMovement = .02;

    /// <summary>Seconds in which effects settle after something moved: lens flares and colours change a little later.</summary>
    private const double SettleSeconds = .35;

    private readonly GameLoop _loop;
    private int _changes;
    private int? _scene, _drawn;
    private bool _takesScene, _movesSlowly;
    private double _shown = double.MinValue, _moved = double.MinValue;

    public IdleFrameSkipper(GameLoop loop)
    {
        _loop = loop;
        loop.Register(FrameStage.EndOfFrame, int.MinValue, RecordScene);
    }

    /// <summary>Returns whether to draw this frame. Called once a frame, after layout.</summary>
    public bool ShouldDraw()
    {
        var now = GameTime.UnscaledNow;
        if (_loop.Window.IsMinimised) return false;
        if (!_loop.Window.HasFocus && !IsDue(RateWithoutFocus)) return false;

        var isWanted = Graphics.World.IsRedrawRequested || Ui.UserInterface.Changes != _changes;
        _changes = Ui.UserInterface.Changes; // a request that is made while this frame is drawn counts for the next one
        if (isWanted) return Show(takesScene: false);

        if (_loop.Input.Events.Length > 0 || _scene is { } before && HashScene() != before) _moved = now;
        return (_scene is null || now - _moved < SettleSeconds ||
            IsDue(_movesSlowly ? Math.Max(SlowMovement * _loop.Window.Size.Y, MinimumRate) : MinimumRate)) && Show(takesScene: true);

        bool IsDue(double rate) => now - _shown >= 1 / rate - .004; // frames may come a little early

        bool Show(bool takesScene)
        {
            _shown = now;
            _scene = null;
            if (!takesScene) _drawn = null;
            _takesScene = takesScene;
            Graphics.World.BeginRecording(recordsContent: takesScene);
            Graphics.World.IsRedrawRequested = false;
            return true;
        }
    }

    /// <summary>Treats the current scene as unchanged, for a check that has drawn an unnecessary frame and thereby changed values.</summary>
    public void IgnoreChanges()
    {
        if (_scene is not null) _scene = HashScene();
    }

    /// <summary>Records the scene after it was drawn, since drawing changes values as well.</summary>
    private void RecordScene()
    {
        if (!_takesScene) return;
        _takesScene = false;
        _scene = HashScene();
        // Effects may move by themselves, without a change to any object in the scene.
        var drawn = Graphics.World.EndRecording();
        if (_drawn is { } before && before != drawn) _moved = _shown;
        _drawn = drawn;
    }

    /// <summary>Returns a hash of everything that the cameras see.</summary>
    private int HashScene()
    {
        var world = Graphics.World;
        var hash = new PictureHash();
        hash.Add(world.Globals.Version);
        hash.Add(world.Keywords.Bits);
        foreach (var camera in world.RecordedCameras)
        {
            if (!camera.Exists()) continue;
            hash.AddNumbers(camera.Transform.LocalToWorld);
            hash.AddNumbers(camera.Projection);
        }
        _movesSlowly = false;
        foreach (var renderer in world.Renderers) _movesSlowly |= renderer.AddTo(ref hash);
        return hash.ToNumber();
    }
}
