using Balance.Assets;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The emblem of a club: <c>UIClubIcon emblem = new(); … emblem.Build(Place.At(20, 12, 60, 60)) … emblem.SetIcon(club.Icon);</c></summary>
public sealed class UIClubIcon : UiComponent
{
    public Image Image { get; } = new() { Sprite = Icon.Club, OwnColor = Style.SecondText };

    public SceneObject Build(RectTransform place) => new("emblem") { place, this, Image };

    /// <param name="iconName">Name of the emblem's record. Without one, a plain shield is shown.</param>
    public void SetIcon(string? iconName)
    {
        var record = Services.User.GameContext?.GameBalance.ClubIcons.FirstOrDefault(icon => icon.Name == iconName);
        Image.Sprite = record?.Icon.Load<Sprite>() ?? Icon.Club;
        Image.OwnColor = record is null ? Style.SecondText : Tint(record.TintColor);
    }

    /// <summary>Returns null for white, which keeps the emblem's own colours.</summary>
    private static Color? Tint(string text) => !Color.TryParse(text, out var color) ? Color.Black : color.Equals(Color.White) ? null : color;
}
