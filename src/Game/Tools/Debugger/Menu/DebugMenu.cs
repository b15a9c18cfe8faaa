using Game.Debug.Clubs;
using QVX.Render;
using Vantra;
using Vantra.Gui;
using YKDebugger.CodeBase;

namespace Game.Debug;

/// <summary>The developers' menu over the game: cheats, every page, and information about the player and the machine.</summary>
public sealed class DebugMenu : Component
{
    private const Key OpenKey = Key.F9;
    private const int Id = 1;

    private readonly DebugMenuSkin _skin = new() { HighlightCol = new(.55f, .6f, .7f), BgCol = new(.75f, 1, .25f) };
    private readonly DebugFpsMeter _fps = new();
    private readonly DebugMenuTab[] _tabs;
    private int _chosen;
    private bool _isDrawn;

    private DebugMenu(CheatContainer cheats) =>
        _tabs = [new DebugCheats(cheats), new DebugPages(), new DebugTimers(), new DebugFeaturesWindow(), new DebugClubsWindow(), new DebugAuthWindow(), new DebugInfoWindow(), new DebugRenderTextures()];

    public bool IsOpen { get; set; }

    private static PostProcessorDebugger? Pictures => PostProcessor.Common.Debugger;

    /// <summary>Creates the menu, which is kept when the scene changes.</summary>
    public static DebugMenu Create(CheatContainer cheats)
    {
        var menu = new DebugMenu(cheats);
        Scenes.Persistent.Add(new SceneObject("debug menu") { menu });
        return menu;
    }

    /// <param name="title">Title of the page that is shown first.</param>
    public void Open(string title) => (IsOpen, _chosen) = (true, Array.FindIndex(_tabs, tab => tab.Title == title));

    protected override void OnDisable() => SetDrawn(false);

    /// <summary>Subscribes to drawing only while there is something to show.</summary>
    protected override void Update()
    {
        if (Input.WentDown(OpenKey)) IsOpen = !IsOpen;
        if (DebugFpsMeter.IsVisible) _fps.Update();
        SetDrawn(IsOpen || DebugFpsMeter.IsVisible || Pictures is not null);
    }

    private void SetDrawn(bool isDrawn)
    {
        if (isDrawn == _isDrawn) return;
        _isDrawn = isDrawn;
        var pass = GuiPass.Current;
        if (isDrawn) pass.Drawing += Render;
        else pass.Drawing -= Render;
    }

    private void Render()
    {
        _fps.Render();
        Pictures?.Render();
        if (!IsOpen) return;
        _skin.Apply();
        try
        {
            var (frame, background) = (_skin.WindowRect, GuiLayout.BackgroundColor);
            GuiLayout.BackgroundColor = Vantra.Ui.Style.Night.WithAlpha(.8f);
            GuiLayout.Window(Id, frame, RenderTabs);
            GuiLayout.BackgroundColor = background;
        }
        finally { _skin.Dispose(); }
    }

    private void RenderTabs(int id)
    {
        GuiLayout.BackgroundColor = Color.White;
        using (GuiLayout.Horizontal())
            for (var i = 0; i < _tabs.Length; i++)
            {
                _skin.BackgroundColor(i == _chosen);
                if (GuiLayout.Button(_tabs[i].Title)) _chosen = i;
            }
        _skin.BackgroundColor(highlight: false);
        _tabs[_chosen].Render();
    }
}
