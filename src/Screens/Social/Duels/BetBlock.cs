using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The three answers of the betting, side by side below the lanes.</summary>
internal static class BetBlock
{
    private static readonly string[] Names = ["first", "second", "last"];

    public static SceneObject Build(string name, UiComponent block, params ReadOnlySpan<PvpDuelsBetControlView> controls)
    {
        var built = new SceneObject(name, active: false) { Place.OnScreen(290, 712, 1340, 304), new UiGroup(), block };
        for (var i = 0; i < controls.Length; i++) built.Add(controls[i].Build(Names[i], Place.At(452 * i, 0, 436, 304)));
        return built;
    }

    /// <summary>Disables the answers while they disappear: what they offer may already be outdated.</summary>
    public static void SetUsable(this UiComponent block, bool isUsable) => block.Get<UiGroup>()!.IsInteractable = isUsable;

    /// <summary>Returns the animation in which the answers appear one after the other.</summary>
    public static ClipCurve[] Show(string name) =>
        [.. Names.SelectMany((control, i) => Motion.Slide($"{name}/{control}", new(0, -32), i * .04f))];
}
