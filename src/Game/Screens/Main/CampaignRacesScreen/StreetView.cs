using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The whole picture of a class behind its races, moved so that the chapter's car is seen, and night where the panels stand.</summary>
public sealed class StreetView : UiComponent
{
    private const float Width = 2800, Height = 1400, Top = -380, Seen = 1500;

    /// <summary>Left edge of the picture by the share of it at which the chapter begins.</summary>
    private static readonly Curve Edge = Curve.Linear((0, 0), (.25f, -290), (.5f, -1060), (.75f, -1300));

    [Authored] public RawImage FullImage { get; private set; } = null!;

    public SceneObject Build()
    {
        FullImage = new();
        return new("street")
        {
            Place.Fill(), this, new Panel { Role = BoxStyle.Flat(Style.Night) },
            new SceneObject("window")
            {
                Place.Along(0, Seen), new Mask(), new SceneObject("picture") { Place.At(0, Top, Width, Height), FullImage },
                new SceneObject("end") { Place.At(0, 0, 500, 1400, Align.TopRight), Night(0, 1, isUpright: false) },
            },
            new SceneObject("top") { Place.Across(0, 380), Night(.85f, 0, isUpright: true) },
            new SceneObject("bottom") { Place.Fill(0, 640), Night(0, 1, isUpright: true) },
        };
    }

    public void Show(CampaignChapterBalance chapter, float offset)
    {
        FullImage.Rect.AnchoredPosition = FullImage.Rect.AnchoredPosition with { X = Edge.Evaluate(offset) + Width / 2 };
        FullImage.LoadFromAssetRef(chapter.FullImage).Forget();
    }

    private static Gradient Night(float first, float second, bool isUpright) =>
        new() { First = Style.Night.WithAlpha(first), Second = Style.Night.WithAlpha(second), IsUpright = isUpright };
}
