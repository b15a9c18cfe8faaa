using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.Render;
using QVX.UI;
using Vantra;
using UiScreens = QVX.UI.Screens;

namespace QVX.Evenings;

/// <summary>A machine on which the whole game runs, from its first page on.</summary>
internal sealed class Desk(Town town, string name) : Device(town, name)
{
    /// <summary>In a frame of the town: things are seen to move.</summary>
    private const int Frames = 3;

    private readonly string _folder = Path.GetFullPath($"{name}'s data");
    private readonly Traffic _pages = town.Calls;
    private readonly Strip _strip = town.Strip;

    /// <summary>The window was closed. Nothing happens in it any more.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>One has stood there since somebody last looked.</summary>
    public bool HasMessage { get; set; }

    public override void Step(double seconds)
    {
        for (var frame = 0; frame < Frames && !IsClosed; frame++) base.Step(seconds / Frames);
    }

    protected override Task Open(IBackEndLink link, TimeProvider time, Action arrived, Action left)
    {
        IsClosed = false;
        Window.Quitting += () => IsClosed = true;
        AppData.UseHere(_folder);
        Quality.Settings.QualityLevel = QualityLevel.Low;
        SessionInfo.SetSession(Dice.NewId()); // each start is a run of its own
        Services.Create(() => Task.FromResult(link), time);
        RaceNeighbours.Current.Network = _strip.Connect(time);
        Services.User.OnInitialized += arrived;
        UiScreens.Opened += _pages.Note;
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
