using System.Numerics;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class ListTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly SceneObject _canvas = new("canvas") { new Canvas() };

    public ListTests() => Scenes.Active.Add(_canvas);

    public void Dispose() => _loop.Dispose();

    private void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) _loop.Step(1 / 60.0);
    }

    // Row 0 is the template itself; the others must not be copies of what was painted on it.
    [Fact]
    public void APoolReusesItsRowsAndCopiesTheUnchangedTemplate()
    {
        var template = new Label { Text = "untouched" };
        _canvas.Add(new SceneObject("rows") { new Column(), new SceneObject("row") { template } });
        var pool = new UIPool<Label>();
        var created = new List<string>();
        foreach (var count in (int[])[3, 1, 5])
        {
            pool.Rebuild(Enumerable.Range(0, count), template, (row, i, _) => row.Text = $"{i}", (row, _) => created.Add(row.Text));
            Assert.Equal(count, template.Object.Parent!.Transform.Children.Count(child => child.Object.ActiveSelf));
        }
        Assert.Equal(["untouched", "untouched", "untouched", "untouched", "untouched"], created);
        Assert.Equal("4", pool[4].Text);
        pool.RebuildWithLockedItems([1], [2, 3], template, (row, i, isLocked, _) => row.Text = $"{i}{isLocked}");
        Assert.Equal(["1False", "2True", "3True"], Enumerable.Range(0, 3).Select(i => pool[i].Text));
    }

    [Fact]
    public void ARemovedRowFadesAndTheOthersCloseTheGap()
    {
        Label template = new();
        RowRemovalAnimation exit = new();
        _canvas.Add(new SceneObject("rows") { new Column(), exit, new SceneObject("row") { Place.Size(100, 50), template } });
        var pool = new UIPool<Label>();
        void Paint(params string[] texts)
        {
            if (!exit.DelaysRepaint(pool, texts, () => Paint(texts))) pool.Rebuild(texts, template, (row, text, _) => row.Text = text);
        }
        Paint("a", "b", "c");
        Step(2);
        var (second, third) = (pool[1].Rect.AnchoredPosition.Y, pool[2].Rect.AnchoredPosition.Y);

        Paint("a", "c");
        Step(10);
        Assert.Equal("b", pool[1].Text);
        Assert.Equal(0, pool[1].Get<UiGroup>()!.Opacity);
        Assert.InRange(pool[2].Rect.AnchoredPosition.Y, third + 1, second - 1);
        Step(20);
        Assert.Equal(("c", 1, second), (pool[1].Text, pool[1].Get<UiGroup>()!.Opacity, pool[1].Rect.AnchoredPosition.Y));
        Assert.False(pool[2].Object.ActiveSelf);

        // A list that is hidden in the meantime is correct when it is shown again.
        Paint("a");
        Step(2);
        exit.Object.SetActive(false);
        exit.Object.SetActive(true);
        Step();
        Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(i => pool[i].Object.ActiveSelf));
    }

    /// <summary>Neither if the next row is removed during its animation, nor if another one is removed while the list is hidden.</summary>
    [Fact]
    public void ARemovedRowDoesNotComeBack()
    {
        Label template = new();
        RowRemovalAnimation exit = new();
        _canvas.Add(new SceneObject("rows") { new Column(), exit, new SceneObject("row") { Place.Size(100, 50), template } });
        var pool = new UIPool<Label>();
        void Paint(params string[] texts)
        {
            if (!exit.DelaysRepaint(pool, texts, () => Paint(texts))) pool.Rebuild(texts, template, (row, text, _) => row.Text = text);
        }
        Paint("a", "b", "c", "d");
        Step(2);
        Paint("a", "c", "d");
        Step(5);
        Paint("a", "d");
        Step(20);
        Assert.Equal(["a", "d"], Visible());

        exit.Object.SetActive(false);
        exit.Object.SetActive(true);
        Paint("d");
        Step();
        Assert.Equal(["d"], Visible());

        IEnumerable<string> Visible() => exit.Object.GetAllBelow<Label>().Where(static row => row.Object.ActiveInHierarchy).Select(static row => row.Text);
    }

    [Fact]
    public void ARemovedElementReleasesTheSelectionAndIsFullyVisibleWhenItReturns()
    {
        Entrance entrance = new();
        Button button = new();
        var screen = new SceneObject("screen") { Place.Fill(), new SceneObject("part", active: false) { Place.At(100, 0, 200, 80), entrance, button } };
        _canvas.Add(screen);
        entrance.SetShown(true);
        Step(30);
        var place = entrance.Rect.AnchoredPosition;
        UserInterface.Current.Select(button);

        entrance.SetShown(false);
        Assert.Null(UserInterface.Current.Selected);
        screen.SetActive(false);
        entrance.SetShown(true);
        screen.SetActive(true);
        Step();
        Assert.Equal((true, 1, place), (entrance.Object.ActiveSelf, entrance.Get<UiGroup>()!.Opacity, entrance.Rect.AnchoredPosition));

        entrance.SetShown(false);
        Step(30);
        Assert.False(entrance.Object.ActiveSelf);
    }

    [Fact]
    public void ALongListOnlyCreatesTheVisibleRows()
    {
        var list = new Rows(_canvas, count: 500, heightOf: _ => 50);
        Step(2);
        Assert.Equal(Enumerable.Range(0, 7), list.Shown);
        list.Scroll.Position = new(0, 0);
        Step(2);
        Assert.Equal(Enumerable.Range(493, 7), list.Shown);
        list.View.ReduceItems(3);
        Step(2);
        Assert.Equal(Enumerable.Range(0, 3), list.Shown);
        list.View.Object.SetActive(false);
        Assert.Empty(list.Shown);
    }

    [Fact]
    public void OlderMessagesAppearWithoutAJumpAndSomeElementsHaveNoRow()
    {
        var list = new Rows(_canvas, count: 8, heightOf: i => i == 3 ? 0 : 50);
        Step(2);
        Assert.DoesNotContain(3, list.Shown);
        var made = list.Made;
        Step(5);
        Assert.Equal(made, list.Made); // it is not requested again in every frame

        list.Scroll.Position = new(0, 1);
        Step(2);
        var top = list.TopOf(0);
        list.View.ReserveItems(28, areInFront: true);
        Step();
        Assert.Equal(top, list.TopOf(20), 1f);
    }

    // A long chat message: while its middle fills the view, both ends are outside.
    [Fact]
    public void ARowHigherThanTheViewStaysVisible()
    {
        var list = new Rows(_canvas, count: 3, heightOf: _ => 1000);
        Step(3);
        list.Scroll.Position = new(0, .5f);
        Step(2);
        Assert.Contains(1, list.Shown);
    }

    [Fact]
    public void WhatThePlayerReadsStaysInPlaceWhenHeightsAboveBecomeKnown()
    {
        var list = new Rows(_canvas, count: 100, heightOf: i => 50 + i % 3 * 40);
        Step(2);
        list.Scroll.Position = new(0, .5f);
        Step(3);
        for (var i = 0; i < 60; i++)
        {
            // While the view scrolls the other way, a visible row moves evenly.
            var row = list.Shown[^1];
            var before = list.TopOf(row);
            list.Scroll.Content.AnchoredPosition -= new Vector2(0, 20);
            Step();
            if (list.Shown.Contains(row)) Assert.Equal(before + 20, list.TopOf(row), 1.5f);
        }
    }

    [Fact]
    public void ACarouselAlwaysStopsAtAWholeTile()
    {
        var (scroll, list) = Carousel();
        var content = scroll.Content;

        Drag(from: 600, to: 330);
        while (scroll.Deceleration < 1) Step();
        Input.Feed(InputEvent.Down(new(400, 1040))); // a press that does not become a drag
        Step(10);
        Input.Feed(InputEvent.Up(new(400, 1040)));
        Step(240);
        // Aligned with the edge towards which it moved, including half a gap.
        Assert.Equal(0, Maths.Repeat(-content.AnchoredPosition.X + 780 + 10, 200), 1.5f);
        Assert.True(content.Children.Count(child => child.Object.ActiveSelf) <= 6);

        var finished = 0;
        list.SnapTo(6, SnapAlignment.Center, SelectType.RunAnimation, _ => finished++);
        Step(60);
        Assert.Equal(390 - (6 * 200 + 90), content.AnchoredPosition.X, .5f);
        list.SnapTo(0, SnapAlignment.Center, SelectType.SnapImmediate, _ => finished++);
        Assert.Equal((0, 2), (content.AnchoredPosition.X, finished));
    }

    [Fact]
    public void NoVisibleTileIsMissingAfterUsingTheWheel()
    {
        var (scroll, _) = Carousel();
        Input.Feed(InputEvent.Move(new(400, 1040)));
        Input.Feed(InputEvent.Wheel(new(0, -1)));
        Step(120);
        var hidden = -scroll.Content.AnchoredPosition.X;
        Assert.All(Enumerable.Range(0, 12), i => Assert.Equal(i * 200 + 180 > hidden && i * 200 < hidden + 780, scroll.Content.Children[i].Object.ActiveSelf));
    }

    [Theory]
    [InlineData(SelectType.RunAnimation)]
    [InlineData(SelectType.SnapImmediate)]
    public void TheLatestSelectionOfATileCounts(SelectType second)
    {
        var (scroll, list) = Carousel();
        list.SnapTo(11, SnapAlignment.Center);
        Step(20);
        list.SnapTo(6, SnapAlignment.Center, second);
        Step(60);
        Assert.Equal(390 - (6 * 200 + 90), scroll.Content.AnchoredPosition.X, .5f);
        Assert.True(scroll.Enabled); // it can be dragged again
    }

    [Fact]
    public void SelectingATileEndsScrollingByWheel()
    {
        var (scroll, list) = Carousel();
        Input.Feed(InputEvent.Move(new(400, 1040)));
        Input.Feed(InputEvent.Wheel(new(0, -1)));
        Step();
        list.SnapTo(6, SnapAlignment.Center, SelectType.SnapImmediate);
        Step(60);
        Assert.Equal(390 - (6 * 200 + 90), scroll.Content.AnchoredPosition.X, .5f);
    }

    [Fact]
    public void ACarouselReleasedInAGapMovesOnToTheNextTile()
    {
        var (scroll, _) = Carousel();
        scroll.Content.AnchoredPosition = new(-805, 0);
        Drag(from: 300, to: 330); // 775 are hidden now: three tiles, and the fourth except for its gap
        Step(60);
        Assert.Equal(-590, scroll.Content.AnchoredPosition.X, .5f);
    }

    [Fact]
    public void ACarouselThatLosesTilesWhileMovingComesToRest()
    {
        var (scroll, list) = Carousel();
        list.SnapTo(10, SnapAlignment.MaxBound, SelectType.SnapImmediate);
        Drag(from: 600, to: 560);
        while (scroll.Deceleration < 1) Step();
        scroll.Content.Children[11].Object.DestroyNow();
        list.Align(keepTheSamePos: true);
        Step(60);
        Assert.True(scroll.Deceleration < 1);
    }

    /// <summary>A carousel of twelve tiles of 180 with gaps of 20, in a view of 780.</summary>
    private (ScrollView, UISnapList) Carousel()
    {
        var content = new RectTransform { AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, .5f) };
        var row = new SceneObject("tiles") { content, new Row { Spacing = 20 }, new FitContent { Width = true, Height = false } };
        for (var i = 0; i < 12; i++) row.Add(new SceneObject($"{i}") { Place.Size(180, 100), new Panel() });
        var (scroll, list) = (new ScrollView { Content = content, IsHorizontal = true, IsVertical = false }, new UISnapList());
        _canvas.Add(new SceneObject("view") { Place.At(0, 0, 780, 100), scroll, list, row });
        Step(2);
        return (scroll, list);
    }

    private void Drag(float from, float to)
    {
        Input.Feed(InputEvent.Down(new(from, 1040)));
        Step();
        for (var i = 1; i <= 5; i++)
        {
            Input.Feed(InputEvent.Move(new(from + (to - from) * i / 5, 1040)));
            Step();
        }
        Input.Feed(InputEvent.Up(new(to, 1040)));
        Step();
    }

    /// <summary>A view of 300, which counts the rows that are created.</summary>
    private sealed class Rows
    {
        private readonly SortedDictionary<int, RectTransform> _shown = [];

        public Rows(SceneObject canvas, int count, Func<int, float> heightOf)
        {
            var content = Place.Across(0, 0);
            View = new UIScrollOptimization { DefaultHeight = 50 };
            Scroll = new ScrollView { Content = content };
            canvas.Add(new SceneObject("view") { Place.At(0, 0, 400, 300), Scroll, new SceneObject("rows") { content, View, new FitContent() } });
            View.Init(
                i =>
                {
                    Made++;
                    if (heightOf(i) == 0) return null;
                    var row = new SceneObject($"{i}") { Place.Size(height: heightOf(i)) };
                    View.Object.Add(row);
                    return _shown[i] = (RectTransform)row.Transform;
                },
                (i, row) =>
                {
                    _shown.Remove(i);
                    row.Object.SetActive(false);
                });
            View.ReserveItems(count);
        }

        public int Made { get; private set; }
        public UIScrollOptimization View { get; }
        public ScrollView Scroll { get; }
        public int[] Shown => [.. _shown.Keys];

        public float TopOf(int row) => 1080 - _shown[row].ToWorldPoint(new(_shown[row].Area.Max, 0)).Y;
    }
}
