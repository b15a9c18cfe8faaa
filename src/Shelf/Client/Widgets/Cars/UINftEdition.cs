using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the icon of a token's edition.</summary>
public sealed class UINftEdition : UiComponent
{
    public sealed record EditionToIcon(string Edition, SceneObject Icon);

    public List<string> Editions { get; } = [];
    public List<SceneObject> Icons { get; } = [];

    /// <param name="icons">All at the same position, since only one is visible.</param>
    public SceneObject Build(RectTransform place, params ReadOnlySpan<EditionToIcon> icons)
    {
        var marks = new SceneObject("edition") { place, this };
        foreach (var (edition, icon) in icons)
        {
            Editions.Add(edition);
            Icons.Add(icon);
            marks.Add(icon);
        }
        return marks;
    }

    public void Repaint(string? edition)
    {
        for (var i = 0; i < Icons.Count; i++) Icons[i].SetActive(Editions[i] == edition);
    }
}
