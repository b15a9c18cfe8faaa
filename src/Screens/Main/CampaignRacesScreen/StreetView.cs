using System.Numerics;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The whole picture of a class behind its races, moved so that the chapter's car is seen, and night where the panels stand.</summary>
public sealed class StreetView : UiComponent
{
    private const float Width = 2800, Height = 1400, Top = -380, Usual = 1920;

    /// <summary>Left edge of the picture by the share of it at which the chapter begins, in a window of 16:9.</summary>
    private static readonly Curve Edge = Curve.Linear((0, 0), (.25f, -290), (.5f, -1060), (.75f, -1300));

    private const float GrowSeconds = .32f;

    /// <summary>Right of the window's middle, behind the panel, where nothing of the street is seen; and where that ends.</summary>
    private const float Hidden = 750, HiddenEnd = 960;

    /// <summary>What wide windows see to the right of the panel, past the picture's end.</summary>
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

    /// <summary>The next time that it is seen it grows out of that part of itself, on the tile that was pressed.</summary>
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

    /// <summary>Where the picture ends behind the panel the street begins again. Where it would end beside it, its end moves to the window's.</summary>
    private void ShowBeyond(float width, float left)
    {
        var (end, hidden) = (left + Width, width / 2 + Hidden);
        _beyond.Enabled = end < width;
        var isEndSeen = end > width / 2 + HiddenEnd;
        var (from, share) = isEndSeen ? (hidden, (width - hidden) / Width) : (end, 1);
        _beyond.Window = new(isEndSeen ? 1 - share : 0, 0, share, 1);
        (_beyond.Rect.AnchorMin, _beyond.Rect.AnchorMax) = (new((from - left) / Width, 0), new((from - left) / Width + share, 1));
    }

    /// <summary>The panels stand in the middle of a wide window, and the car between them.</summary>
    private Vector2 PlaceIn(float width) => new(MathF.Min(0, _edge + MathF.Max(0, width - Usual) / 2) + Width / 2, -Top - Height / 2);

    private void Put(Vector2 middle, Vector2 size) => (FullImage.Rect.AnchoredPosition, FullImage.Rect.SizeDelta) = (middle, size);
}
