using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A field that opens a list to choose from.</summary>
public sealed class DropDown : Control, IPointerClick
{
    private const float RowHeight = 56, MostRows = 7, Padding = 8;

    private readonly TextBlock _text = new() { HasMarkup = false, Style = Style.FieldText };
    private SceneObject? _list;
    private ScrollView? _view;
    private int _index = -1;

    [Authored] public List<string> Options { get; set; } = [];

    /// <summary>-1 while nothing is chosen. Setting it raises the event.</summary>
    [Authored] public int Index { get => _index; set => Set(value, isSilent: false); }

    public event Action<int>? Changed;

    public bool IsOpen => _list.Exists();

    /// <summary>Replaces all handlers of <see cref="Changed"/>; null removes them.</summary>
    public void SetAction(Action<int>? action) => Changed = action;

    public void SetSilently(int index) => Set(index, isSilent: true);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!Accepts(e)) return;
        if (IsOpen) Close();
        else Open();
    }

    protected internal override void OnDisable()
    {
        Close();
        base.OnDisable();
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        painter.Box(IsOpen || IsHovered || IsSelected ? Style.FieldInUse : Style.Field, box);
        if (!IsInteractable || !painter.IsEnabled) painter.Opacity *= .45f;
        _text.Text = Index >= 0 && Index < Options.Count ? Options[Index] : "";
        painter.Text(_text, new SKRect(box.Left + 20, box.Top, box.Right - 60, box.Bottom), Style.Text);
        (IsOpen ? Icon.Up : Icon.Down).Draw(
            painter, new SKRect(box.Right - 48, box.MidY - 14, box.Right - 20, box.MidY + 14), Style.SecondText);
    }

    private void Set(int index, bool isSilent)
    {
        if (_index == index) return;
        _index = index;
        MarkPaint();
        if (!isSilent) Changed?.Invoke(index);
    }

    public void Close()
    {
        if (_list is null) return;
        if (UserInterface.Current.Selected?.Object.GetAbove<ScrollView>() is { } view && view == _view) UserInterface.Current.Select(this);
        if (_list.Exists()) _list.DestroyNow();
        _list = null;
        UserInterface.Current.OpenList = null;
        MarkPaint();
    }

    /// <summary>Opens the list below the field or, without space, above it. It belongs to the screen, and covers everything else.</summary>
    public void Open()
    {
        if (IsOpen) return;
        UserInterface.Current.OpenList = this;
        Span<Vector3> corners = stackalloc Vector3[4];
        Rect.GetWorldCorners(corners);
        var height = Math.Min(Options.Count, MostRows) * RowHeight + 2 * Padding;
        var opensUp = corners[0].Y - height - Padding < 0;
        var content = Place.Across(0, 0);
        var rows = new SceneObject("rows") { content, new Column { Stretches = true }, new FitContent() };
        for (var i = 0; i < Options.Count; i++) rows.Add(Row(i));
        _view = new ScrollView { Content = content };

        _list = new("options")
        {
            Place.Fill(),
            new SceneObject("shade") { Place.Fill(), Shade() },
            new SceneObject("panel")
            {
                new RectTransform
                {
                    AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Pivot = new(0, opensUp ? 0 : 1),
                    AnchoredPosition = new(corners[0].X, opensUp ? corners[1].Y + Padding : corners[0].Y - Padding),
                    SizeDelta = new(corners[3].X - corners[0].X, height),
                },
                new Panel { Role = Style.Popup },
                new SceneObject("view")
                {
                    Place.Fill(Padding, Padding, Padding, Padding), new Mask(), _view, rows,
                },
            },
        };
        (Object.GetAbove<ScreenLayer>()?.Object ?? Object.GetAbove<Canvas>()!.Object).Add(_list);
        if (Options.Count == 0) return;
        var chosen = content.Children[Math.Clamp(Index, 0, Options.Count - 1)].Object.Get<Button>()!;
        content.LayOutNow();
        UserInterface.Current.Select(chosen);
        _view.Show(chosen.Rect);
    }

    private Button Shade()
    {
        var shade = new Button { Role = Style.Bare, IsSkippedByKeys = true };
        shade.Clicked += Close;
        return shade;
    }

    private SceneObject Row(int index)
    {
        var button = new Button { Role = Style.Option, IsChosen = index == Index };
        button.Clicked += () =>
        {
            Close();
            Index = index;
        };
        return new(Options[index])
        {
            Place.Size(height: RowHeight),
            button,
            new SceneObject("text") { Place.Fill(12, 0, 12), new Label { Text = Options[index], Role = Style.FieldText, HasMarkup = false } },
        };
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
