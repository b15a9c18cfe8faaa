using System.Numerics;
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

    private const float GrowSeconds = .32f;

    private (Vector2 Middle, Vector2 Size)? _start;
    private Vector2 _place;
    private float _time;

    public RawImage FullImage { get; } = new();

    public SceneObject Build() => new("street")
    {
        Place.Fill(), this, new Panel { Role = BoxStyle.Flat(Style.Night) },
        new SceneObject("window")
        {
            Place.Along(0, Seen), new Mask(), new SceneObject("picture") { Place.At(0, Top, Width, Height), FullImage },
            new SceneObject("end") { Place.At(0, 0, 500, 1400, Align.TopRight), Night(0, 1, isUpright: false) },
        },
        new SceneObject("top")
        {
            Place.Across(0, 420),
            new Gradient { IsUpright = true, Stops = [new(0, Style.Night.WithAlpha(.82f)), new(.58f, Style.Night.WithAlpha(.5f)), new(1, Style.Night.WithAlpha(0))] },
        },
        new SceneObject("bottom") { Place.Across(640, Height + Top - 638), Night(0, 1, isUpright: true) }, // a tall window shows where the picture ends
    };

    public void Show(CampaignChapterBalance chapter, float offset)
    {
        _place = new(Edge.Evaluate(offset) + Width / 2, -Top - Height / 2);
        if (_start is null) Put(_place, new(Width, Height));
        FullImage.LoadFromAssetRef(chapter.FullImage).Forget();
    }

    /// <summary>The next time that it is seen it grows out of that part of itself, on the tile that was pressed.</summary>
    public void GrowFrom(RawImage part)
    {
        var size = part.Rect.Size / part.Window.Size;
        var corner = part.Rect.ToWorldPoint(new(part.Rect.Area.Min - part.Window.Min * size, 0));
        (_start, _time) = ((new Vector2(corner.X, corner.Y) + size / 2, size), 0);
    }

    protected override void LateUpdate()
    {
        if (_start is not { } start) return;
        _time += GameTime.UnscaledDelta;
        var share = Ease.Out.At(Math.Min(_time / GrowSeconds, 1));
        var street = (RectTransform)FullImage.Rect.Parent!;
        var middle = street.ToLocalPoint(new(start.Middle, 0));
        var from = new Vector2(middle.X - street.Area.Min.X, middle.Y - street.Area.Max.Y);
        Put(Vector2.Lerp(from, _place, share), Vector2.Lerp(start.Size, new(Width, Height), share));
        if (_time >= GrowSeconds) _start = null;
    }

    private void Put(Vector2 middle, Vector2 size) => (FullImage.Rect.AnchoredPosition, FullImage.Rect.SizeDelta) = (middle, size);

    private static Gradient Night(float first, float second, bool isUpright) =>
        new() { First = Style.Night.WithAlpha(first), Second = Style.Night.WithAlpha(second), IsUpright = isUpright };
}
