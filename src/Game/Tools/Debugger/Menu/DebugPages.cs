using System.Numerics;
using QVX.UI;
using Utility.Gui.Editor;
using Vantra;

namespace Game.Debug;

/// <summary>Every screen, scene and page of the gallery, to be opened by its name.</summary>
internal sealed class DebugPages : DebugMenuTab
{
    private const string ScreenAddresses = "Screens/";

    private readonly string[] _all = [.. Catalogue.Entries
        .Where(static entry => entry.IsScene || entry.Address.StartsWith(ScreenAddresses, StringComparison.Ordinal)).Select(static entry => entry.Address)];
    private string[] _shown;
    private string _request = "", _opened = "";
    private Vector2 _scroll;
    private int _selected = -1;

    public DebugPages() => _shown = _all;

    public override string Title => "Pages";
    public override IEnumerable<Line> Lines => _shown.Select(static address => new Line(address, ""));

    public override void Render()
    {
        var (isFiltered, isUpdated) = (true, false);
        GuiUtils.ProcessFilterStringDraw("", ref isFiltered, ref _request, ref isUpdated);
        GuiUtils.DrawHorizontalLine();
        if (isUpdated) (_shown, _selected) = ([.. _all.Where(address => address.Contains(_request, StringComparison.OrdinalIgnoreCase))], -1);
        string? address = null;
        GuiUtils.DrawSelectableDataListScrollView(null, ref _scroll, _shown, ref _selected, ref address, static (string item) => item);
        if (address is null || address == _opened) return;
        _opened = address;
        Open(address);
    }

    /// <summary>Opens a screen over the current scene; anything else replaces the scene.</summary>
    private static void Open(string address)
    {
        if (!address.StartsWith(ScreenAddresses, StringComparison.Ordinal)) Scenes.Load(address);
        else if (Assets.Load<SceneObject>(address)?.Get<BaseScreen>() is { } screen)
            ((Task)typeof(Screens).GetMethod(nameof(Screens.PushAndOpen))!.MakeGenericMethod(screen.GetType()).Invoke(null, null)!).Forget();
    }
}
