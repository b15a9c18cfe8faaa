using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.Render;
using QVX.Tests;
using QVX.UI;
using Vantra;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>A device that runs the whole game, from its first page on.</summary>
internal sealed class ScreenDevice(SimulatedWorld world, string name) : Device(world, name)
{
    /// <summary>Game frames in each frame of the simulation, so that animations are seen to move.</summary>
    private const int FramesPerStep = 3;

    private readonly string _folder = Path.GetFullPath($"{name}'s data");
    private readonly Coverage _coverage = world.Calls;
    private readonly DuelHost _duelHost = world.DuelHost;

    /// <summary>Whether the window was closed, which ends the game.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Whether a message was shown since this was last reset.</summary>
    public bool HasMessage { get; set; }

    /// <summary>What the player has seen since the game was started.</summary>
    public PageRecorder? Recorder { get; private set; }

    public override void Step(double seconds)
    {
        for (var frame = 0; frame < FramesPerStep && !IsClosed; frame++) base.Step(seconds / FramesPerStep);
    }

    protected override Task Open(Func<Task<IBackEndLink>> connect, TimeProvider time, Action signedIn, Action signedOut)
    {
        IsClosed = false;
        Window.Quitting += () => IsClosed = true;
        AppData.UseForThisGame(_folder);
        Quality.Settings.QualityLevel = QualityLevel.Low;
        SessionInfo.SetSession(RandomSource.NewId()); // each start is a session of its own
        Services.Create(connect, time);
        RaceDependencies.Current.Network = _duelHost.Connect(time);
        Services.User.OnInitialized += signedIn;
        UiScreens.Opened += _coverage.Record;
        UiScreens.Opened += page => HasMessage |= page is InfoPopup or MsgPopup or ErrorPopup;
        Recorder = new(); // ends with the game
        Scenes.Load("Bootstrap");
        return Recover();
    }

    /// <summary>Confirms error messages, as their buttons offer, until the player can play.</summary>
    public async Task Recover()
    {
        while (!IsClosed && (!Page.CanUse || Page.IsOpen<ErrorPopup>()))
        {
            await Frame.Next();
            if (Page.IsOpen<ErrorPopup>()) await UserInput.Press(Key.Return);
        }
    }
}
