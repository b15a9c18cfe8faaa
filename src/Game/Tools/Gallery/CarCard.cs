using QVX.Presentation;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>A car in a list: its picture, and what distinguishes it from the others.</summary>
internal static class CarCard
{
    private const float Corner = 16;

    /// <param name="car">The name of its model.</param>
    /// <param name="carClass">0 (D) to 4 (S).</param>
    public static SceneObject Build(RectTransform place, string car, string name, int carClass, int rarity, int rating,
        bool isChosen = false, bool isLocked = false, string? tag = null)
    {
        var width = place.SizeDelta.X;
        var height = width * CarPictureRenderer.PictureHeight / CarPictureRenderer.PictureWidth;
        var card = new SceneObject(name)
        {
            place,
            new Button { Role = Style.Tile, IsChosen = isChosen },
            new SceneObject("picture") { Place.At(0, 108 - height / 2, width, height), new RawImage { Texture = Assets.Load<Texture>("Icons/Cars/" + car) } },
            ClassBadge(Corner, Corner, 44, carClass),
            new SceneObject("name") { Place.At(20, 196, 190, 44), new Label { Text = name, Role = Style.CardName } },
            new SceneObject("rarity") { Place.At(20, 254, 120, 8), new Marks { Lit = rarity, Color = TierColors.Rarity(rarity) } },
            new SceneObject("rating")
            {
                Place.At(20, 204, 120, 52, Align.TopRight),
                new Label { Text = rating.ToString(), Role = Style.Figure, Align = Align.MiddleRight },
            },
        };
        if (tag != null) card.Add(new SceneObject("tag") { Place.At(14, Corner, 70, 32, Align.TopRight), new Badge { Text = tag } });
        if (isLocked) card.Add(Lock());
        return card;
    }

    public static SceneObject ClassBadge(float x, float y, float size, int carClass) => new("class")
    {
        Place.At(x, y, size, size),
        new Badge { Text = "DCBAS"[carClass].ToString(), Color = TierColors.CarClass(carClass), TextRole = Style.ClassFor(size) },
    };

    private static SceneObject Lock() => new("lock")
    {
        new Image { Color = Style.Night.WithAlpha(.62f), Radius = 12 },
        new SceneObject("disc")
        {
            Place.At(0, -14, 64, 64, Align.Center),
            new Panel { Role = Style.Tool.Normal.Box! with { Radius = 32 } },
            new SceneObject("icon") { Place.Middle(32, 32), new Image { Sprite = Icon.Lock } },
        },
    };
}
