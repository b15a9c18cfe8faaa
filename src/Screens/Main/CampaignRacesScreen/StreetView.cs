using System.Numerics;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The whole picture of a class behind its races, placed so that the chapter's car is visible, and darkened behind the panels.</summary>
public sealed class StreetView : UiComponent
{
    private const float Width = 2800, Height = 1400, Top = -380, ReferenceWidth = 1920;

    /// <summary>The left edge of the picture in a 16:9 window, by the relative position of the chapter in the picture.</summary>
    private static readonly Curve Edge = Curve.Linear((0, 0), (.25f, -290), (.5f, -1060), (.75f, -1300));

    private const float GrowSeconds = .32f;

    /// <summary>The left and right edge of the panel that hides the street, measured to the right from the window's centre.</summary>
    private const float Hidden = 750, HiddenEnd = 960;

    /// <summary>Fills the space right of the panel in wide windows, where the picture has ended.</summary>
    private readonly RawImage _beyond = new();

    private (Vector2 Middle, Vector2 Size)? _start;
    private float _edge, _time, _shownWidth;

    public RawImage FullImage { get; } = new();

    public SceneObject Build() => new("street")
    {
        Place.Fill(), this, new Panel { Role = BoxStyle.Flat(Style.Night) },
        new SceneObject("window")
        {
            Place.Fill(), new Mask(),
            new SceneObject("picture")
            {
                Place.At(0, Top, Width, Height), FullImage,
                new SceneObject("beyond") { new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero }, _beyond },
            },
            new SceneObject("night")
            {
                new RectTransform { AnchorMin = new(.5f, 0), AnchorMax = new(.5f, 1), AnchoredPosition = new(1040, 0), SizeDelta = new(2000, 0) },
                new Gradient { Stops = [new(0, Style.Night.WithAlpha(0)), new(.25f, Style.Night), new(.46f, Style.Night), new(.62f, Style.Night.WithAlpha(.5f)), new(1, Style.Night.WithAlpha(.5f))] },
            },
        },
        new SceneObject("top")
        {
            Place.Across(0, 420),
            new Gradient { IsUpright = true, Stops = [new(0, Style.Night.WithAlpha(.82f)), new(.58f, Style.Night.WithAlpha(.5f)), new(1, Style.Night.WithAlpha(0))] },
        },
        new SceneObject("bottom")
        {
            Place.Across(640, Height + Top - 638), // a tall window shows where the picture ends
            new Gradient { First = Style.Night.WithAlpha(0), Second = Style.Night, IsUpright = true },
        },
    };

    public void Show(CampaignChapterBalance chapter, float offset)
    {
        (_edge, _shownWidth) = (Edge.Evaluate(offset), 0);
        Load(chapter).Forget();
    }

    /// <summary>Makes the picture grow out of the part of it on the pressed tile, the next time that it is shown.</summary>
    public void GrowFrom(RawImage part)
    {
        var size = part.Rect.Size / part.Window.Size;
        var corner = part.Rect.ToWorldPoint(new(part.Rect.Area.Min - part.Window.Min * size, 0));
        (_start, _time) = ((new Vector2(corner.X, corner.Y) + size / 2, size), 0);
    }

    protected override void LateUpdate()
    {
        var street = (RectTransform)FullImage.Rect.Parent!;
        if (_start is not { } start)
        {
            if (_shownWidth != street.Area.Width) Fit(street.Area.Width);
            return;
        }
        _time += GameTime.UnscaledDelta;
        var share = Ease.Out.At(Math.Min(_time / GrowSeconds, 1));
        var middle = street.ToLocalPoint(new(start.Middle, 0));
        var from = new Vector2(middle.X - street.Area.Min.X, middle.Y - street.Area.Max.Y);
        Put(Vector2.Lerp(from, PlaceIn(street.Area.Width), share), Vector2.Lerp(start.Size, new(Width, Height), share));
        if (_time >= GrowSeconds) _start = null;
    }

    private async Task Load(CampaignChapterBalance chapter)
    {
        await FullImage.LoadFromAssetRef(chapter.FullImage);
        _beyond.Texture = FullImage.Texture;
    }

    private void Fit(float width)
    {
        _shownWidth = width;
        Put(PlaceIn(width), new(Width, Height));
        ShowBeyond(width, left: PlaceIn(width).X - Width / 2);
    }

    /// <summary>Repeats the picture from where it ends behind the panel. If it would end beside the panel, its last part moves to the window's edge.</summary>
    private void ShowBeyond(float width, float left)
    {
        var (end, hidden) = (left + Width, width / 2 + Hidden);
        _beyond.Enabled = end < width;
        var isEndSeen = end > width / 2 + HiddenEnd;
        var (from, share) = isEndSeen ? (hidden, (width - hidden) / Width) : (end, 1);
        _beyond.Window = new(isEndSeen ? 1 - share : 0, 0, share, 1);
        (_beyond.Rect.AnchorMin, _beyond.Rect.AnchorMax) = (new((from - left) / Width, 0), new((from - left) / Width + share, 1));
    }

    /// <summary>In a wide window the panels are centred; the picture moves with them, so that the car stays between them.</summary>
    private Vector2 PlaceIn(float width) => new(MathF.Min(0, _edge + MathF.Max(0, width - ReferenceWidth) / 2) + Width / 2, -Top - Height / 2);

    private void Put(Vector2 middle, Vector2 size) => (FullImage.Rect.AnchoredPosition, FullImage.Rect.SizeDelta) = (middle, size);
}
