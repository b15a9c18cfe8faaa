using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.Render;
using QVX.UI;
using Vantra;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>A machine on which the whole game runs, from its first page on.</summary>
internal sealed class Desk(Town world, string name) : Device(world, name)
{
    /// <summary>In a frame of the town: things are seen to move.</summary>
    private const int FramesPerStep = 3;

    private readonly string _folder = Path.GetFullPath($"{name}'s data");
    private readonly Traffic _coverage = world.Calls;
    private readonly Strip _duelHost = world.Strip;

    /// <summary>The window was closed. Nothing happens in it any more.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>One has stood there since somebody last looked.</summary>
    public bool HasMessage { get; set; }

    public override void Step(double seconds)
    {
        for (var frame = 0; frame < FramesPerStep && !IsClosed; frame++) base.Step(seconds / FramesPerStep);
    }

    protected override Task Open(IBackEndLink link, TimeProvider time, Action signedIn, Action signedOut)
    {
        IsClosed = false;
        Window.Quitting += () => IsClosed = true;
        AppData.UseHere(_folder);
        Quality.Settings.QualityLevel = QualityLevel.Low;
        SessionInfo.SetSession(Dice.NewId()); // each start is a run of its own
        Services.Create(() => Task.FromResult(link), time);
        RaceNeighbours.Current.Network = _duelHost.Connect(time);
        Services.User.OnInitialized += signedIn;
        UiScreens.Opened += _coverage.Note;
        UiScreens.Opened += page => HasMessage |= page is InfoPopup or MsgPopup or ErrorPopup;
        Scenes.Load("Bootstrap");
        return Recover();
    }

    /// <summary>Reads what went wrong, and does what the message offers, until somebody can play.</summary>
    public async Task Recover()
    {
        while (!IsClosed && (!Page.CanUse || Page.IsOpen<ErrorPopup>()))
        {
            await Frame.Next();
            if (Page.IsOpen<ErrorPopup>()) await Hand.Press(Key.Return);
        }
    }
}
