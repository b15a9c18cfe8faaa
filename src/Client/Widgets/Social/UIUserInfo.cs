using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A flag. Countries are written out, so it is never seen.</summary>
public sealed class UICountryIcon : UiComponent
{
    [Authored] public Image Icon { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        Icon = new();
        return new("country") { place, this, new SceneObject("flag") { Icon } };
    }

    public void Repaint(string? countryCode) => Icon.Object.SetActive(false);
}

/// <summary>Another player: portrait and name, as high as its place.</summary>
public sealed class UIUserInfo : UiComponent
{
    [Authored] public Label PlayerName { get; private set; } = null!;
    [Authored] public Portrait PlayerAvatar { get; private set; } = null!;
    [Authored] public UICountryIcon Country { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        var size = place.SizeDelta.Y;
        (PlayerName, PlayerAvatar, Country) = (new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink }, new(), new());
        return new("player")
        {
            place, this,
            new SceneObject("portrait") { Place.At(0, 0, size, size), PlayerAvatar },
            new SceneObject("name") { Place.Fill(left: size + 20), PlayerName },
            Country.Build(Place.At(0, 0, size, size, Align.TopRight)),
        };
    }

    /// <param name="id">Chooses the portrait's colours; without one the name does.</param>
    public void Repaint(string playerName, string? countryCode, string? id = null)
    {
        PlayerName.Text = playerName;
        PlayerAvatar.Set(id ?? playerName, playerName);
        Country.Repaint(countryCode);
    }
}
