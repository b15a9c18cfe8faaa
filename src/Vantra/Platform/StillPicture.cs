namespace Vantra;

/// <summary>
/// Spares the pictures that would look like the one that the window shows: on a page that stands still, a fan stays quiet.
/// The game itself goes on in every frame.
/// </summary>
public sealed class StillPicture
{
    // Pictures a second at most behind other windows, and at least everywhere: for what begins to move without a word.
    private const double Behind = 10, Still = 5;

    /// <summary>What moves quietly goes this share of the window's height in a second: a pixel from one picture to the next is enough.</summary>
    private const double QuietWay = .02;

    /// <summary>Seconds in which effects come to rest after something moved: lamps flare and colours change a little later.</summary>
    private const double Afterwards = .35;

    private readonly GameLoop _loop;
    private int _changes;
    private int? _scene, _drawn;
    private bool _takesScene, _movesQuietly;
    private double _shown = double.MinValue, _moved = double.MinValue;

    public StillPicture(GameLoop loop)
    {
        _loop = loop;
        loop.Register(FrameStage.EndOfFrame, int.MinValue, NoteScene);
    }

    /// <summary>To be asked once a frame, when everything is in its place.</summary>
    public bool IsPictureDue()
    {
        var now = GameTime.UnscaledNow;
        if (_loop.Window.IsMinimised) return false;
        if (!_loop.Window.HasFocus && !IsDue(Behind)) return false;

        var isWanted = Graphics.World.IsPictureWanted || Ui.Interface.Changes != _changes;
        _changes = Ui.Interface.Changes; // what asks for the next frame while it is drawn counts there
        if (isWanted) return Show(takesScene: false);

        if (_loop.Input.Events.Length > 0 || _scene is { } before && HashScene() != before) _moved = now;
        return (_scene is null || now - _moved < Afterwards || IsDue(_movesQuietly ? Math.Max(QuietWay * _loop.Window.Size.Y, Still) : Still)) && Show(takesScene: true);

        bool IsDue(double rate) => now - _shown >= 1 / rate - .004; // frames come a little early, too

        bool Show(bool takesScene)
        {
            _shown = now;
            _scene = null;
            if (!takesScene) _drawn = null;
            _takesScene = takesScene;
            Graphics.World.NoteDraws(looks: takesScene);
            Graphics.World.IsPictureWanted = false;
            return true;
        }
    }

    /// <summary>For a check that has drawn a frame without need, and with it changed values.</summary>
    public void Overlook()
    {
        if (_scene is not null) _scene = HashScene();
    }

    /// <summary>Behind the picture, since drawing changes values as well.</summary>
    private void NoteScene()
    {
        if (!_takesScene) return;
        _takesScene = false;
        _scene = HashScene();
        // Effects may move by themselves, with no object for it in the scene.
        var drawn = Graphics.World.EndNotes();
        if (_drawn is { } before && before != drawn) _moved = _shown;
        _drawn = drawn;
    }

    /// <summary>All that stands before the cameras, as one number.</summary>
    private int HashScene()
    {
        var world = Graphics.World;
        var look = new Look();
        look.Add(world.Globals.Version);
        look.Add(world.Keywords.Bits);
        foreach (var camera in world.Eyes)
        {
            if (!camera.Exists()) continue;
            look.AddNumbers(camera.Transform.LocalToWorld);
            look.AddNumbers(camera.Projection);
        }
        _movesQuietly = false;
        foreach (var renderer in world.Renderers) _movesQuietly |= renderer.AddTo(ref look);
        return look.ToNumber();
    }
}
