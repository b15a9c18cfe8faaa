using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Three chevrons that light up in turn, towards the player who decides.</summary>
public sealed class TurnArrow : UiComponent
{
    private const float Round = .9f, Dark = .25f;

    /// <summary>Whether it points to the player's lane, which is the left one.</summary>
    public required bool IsToPlayer { get; init; }
    public List<Image> Chevrons { get; } = [];

    /// <summary>144×56.</summary>
    public SceneObject Build(string name, RectTransform place)
    {
        var arrow = new SceneObject(name, active: false) { place, this };
        for (var i = 0; i < 3; i++)
        {
            Chevrons.Add(new() { LineWidth = 2.2f, Sprite = IsToPlayer ? Icon.Back : Icon.Forward });
            arrow.Add(new SceneObject($"{i}") { Place.At(i * 44, 0, 56, 56), Chevrons[i] });
        }
        return arrow;
    }

    protected override void Update()
    {
        var turn = (float)(GameTime.UnscaledNow / Round % 1) * 3;
        for (var i = 0; i < Chevrons.Count; i++)
        {
            var age = Maths.Repeat(turn - (IsToPlayer ? Chevrons.Count - 1 - i : i), 3);
            var strength = MathF.Round(Math.Max(Dark, 1 - age / 2) * 20) / 20;
            Chevrons[i].Color = (IsToPlayer ? Style.Go : Style.Rival).WithAlpha(strength);
        }
    }
}
