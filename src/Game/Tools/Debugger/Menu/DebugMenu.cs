using Game.Debug.Clubs;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace Game.Debug;

/// <summary>Over the game, for whoever develops it: what the game knows of its player and its machine.</summary>
public sealed class DebugMenu : UiComponent
{
    /// <summary>Above every screen, as the log.</summary>
    private const int Order = 300;

    private static readonly DebugMenuTab[] Tabs = [new DebugInfoWindow(), new DebugAuthWindow(), new DebugClubsWindow(), new DebugFeaturesWindow(), new DebugTimers()];

    private readonly UIPool<DebugMenuLine> _lines = new(notUseInstance: true);
    private int _chosen;

    [Authored] public required Button Open { get; init; }
    [Authored] public required SceneObject Window { get; init; }

    /// <summary>In the order of the pages.</summary>
    [Authored] public required Button[] Titles { get; init; }

    /// <summary>Of which the others are copies.</summary>
    [Authored] public required DebugMenuLine Line { get; init; }

    /// <summary>Stays over all scenes.</summary>
    public static void Show() => Scenes.Kept.Add(new SceneObject("debug menu") { new Canvas { Order = Order }, Make() });

    public void Choose(int tab) => _chosen = tab;

    protected override void OnWake()
    {
        Open.SetAction(() => Window.SetActive(!Window.ActiveSelf));
        for (var i = 0; i < Titles.Length; i++)
        {
            var tab = i;
            Titles[i].SetAction(() => Choose(tab));
        }
        Line.Object.SetActive(false);
        Window.SetActive(false);
    }

    protected override void Update()
    {
        if (!Window.ActiveSelf) return;
        for (var i = 0; i < Titles.Length; i++) Titles[i].IsChosen = i == _chosen;
        _lines.Rebuild(Tabs[_chosen].Lines, Line, static (row, line, _) => row.Set(line));
    }

    private static SceneObject Make()
    {
        var open = new Button { Icon = Icon.Info, Role = Style.Tool };
        Button[] titles = [.. Tabs.Select(static tab => new Button { Text = tab.Title, Role = Style.Choice })];
        var row = new SceneObject("titles") { Place.Across(16, 56, 16, 16), new Row { Stretches = true, Spacing = 12 } };
        foreach (var title in titles) row.Add(new SceneObject(title.Text) { Place.Size(204, 56), title });
        var line = DebugMenuLine.Make();
        var window = new SceneObject("window")
        {
            Place.Middle(1110, 720),
            new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.92f)), CatchesPointer = true },
            row,
            new SceneObject("lines") { Place.Fill(24, 96, 24, 16), new Column { Stretches = true, Spacing = 8 }, new Mask(), line.Object },
        };
        return new("menu")
        {
            Place.Fill(),
            new DebugMenu { Open = open, Window = window, Titles = titles, Line = line },
            new SceneObject("open") { Place.At(8, 148, 72, 44), open },
            window,
        };
    }
}
