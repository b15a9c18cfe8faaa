using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Lists and animated texts: a long list, a carousel, text that is typed, numbers that count up.</summary>
internal static class ListsPage
{
    [Address("Gallery/Lists/FiveHundredRows")]
    private static SceneObject[] FiveHundredRows()
    {
        var list = LongList.Build(new(516, 144, 888, 872), count: 500);
        return Page("rows", Heading(516, 104, "500 racers"), list);
    }

    [Address("Gallery/Lists/Carousel")]
    private static SceneObject[] Carousel()
    {
        var content = new RectTransform { AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, .5f) };
        var row = new SceneObject("cards") { content, new Row { Spacing = 16 }, new FitContent { Width = true, Height = false } };
        (string Car, string Name)[] cars =
        [
            ("brannock_thresher", "Thresher"), ("kettra_boxen", "Boxen"), ("korvo_lancet", "Lancet"), ("aldwyn_merle", "Merle"), ("maravel_orcan", "Orcan"),
            ("mizara_kado", "Kado"), ("obrecht_kelvane", "Kelvane"), ("ohmera_lune", "Lune"), ("ostrel_vixa", "Vixa"), ("pomlo_tik", "Tik"),
        ];
        for (var i = 0; i < cars.Length; i++)
            row.Add(CarCard.Build(Place.Size(312, 276), cars[i].Car, cars[i].Name, carClass: i % 5, rarity: i % 5 + 1, rating: 1000 + i, isChosen: i == 4));

        var marks = new ToggleGroup();
        var mark = new Toggle { Shape = ToggleShape.Button, Role = Style.Choice, Group = marks, IsOn = true };
        var paginator = new UISnapListPaginator { ToggleInstance = mark };
        var list = new UISnapList { Paginator = paginator, NumOfVisibleElemsOutOfScroll = 1 };
        return Page("carousel",
            Heading(64, 304, "Carousel"),
            new SceneObject("view")
            {
                Place.At(64, 344, 1792, 280), new Mask { Radius = 12 },
                new ScrollView { Content = content, IsHorizontal = true, IsVertical = false }, list, row,
            },
            new SceneObject("pages")
            {
                Place.At(64, 656, 1792, 16), marks, paginator, new Row { Align = Align.Center, Spacing = 12 },
                new SceneObject("page") { Place.Size(48, 12), mark },
            },
            new SceneObject("mover") { new MovesCarousel { List = list } });
    }

    [Address("Gallery/Texts/Moving")]
    private static SceneObject[] Texts()
    {
        Label typed = new() { Role = Style.PopupBody, Wraps = true, Align = Align.TopLeft, Text = "race_d_1_1" };
        var items = new Row { Spacing = 48 };
        var content = new RectTransform { AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, .5f) };
        var window = Place.At(64, 560, 1200, 56);
        var line = new SceneObject("items") { content, items, new FitContent { Width = true, Height = false } };
        foreach (var text in (string[])["Back Gate is open", "New cars at the dealer", "Rain until midnight"])
            line.Add(new SceneObject(text) { new Label { Text = text, Role = Style.TileTitle, Color = Style.SecondText } });
        return Page("texts",
            Heading(64, 104, "Typing"),
            new SceneObject("typing") { Place.At(64, 144, 800, 140), typed, new TypingTextAnimation { Label = typed, TypingSpeed = .1f, RandomCharactersSpeed = .1f } },
            Heading(64, 304, "Counting"),
            new SceneObject("counting")
            {
                Place.At(64, 344, 600, 124), new Label { Role = Style.Speed },
                new AutoCount { From = 184, To = 1250, Suffix = " hp", TotalTime = .7f, ChangeCurve = Ease.Out.Over(0, 0, 1, 1) },
            },
            Heading(64, 520, "Running line"),
            new SceneObject("running")
            {
                window, new Mask(), new Panel { Role = Style.Field },
                new RunningLine { TargetPanel = items, Mask = window, DistancePerSecond = new(-120, 0), RunOnStart = true }, line,
            });
    }

    private sealed class MovesCarousel : Component
    {
        [Authored] public required UISnapList List { get; init; }

        protected override void Update()
        {
            if (Frame.Number == 10) List.SnapTo(4, SnapAlignment.Center);
        }
    }
}

/// <summary>A list of made-up racers, scrolled to its middle.</summary>
internal sealed class LongList : UiComponent
{
    private readonly Stack<LongListRow> _free = [];

    [Authored] public required UIScrollOptimization Rows { get; init; }
    [Authored] public required ScrollView Scroll { get; init; }
    [Authored] public required LongListRow Template { get; init; }
    [Authored] public int Count { get; init; }

    public static SceneObject Build(Area place, int count)
    {
        var rows = new UIScrollOptimization { DefaultHeight = 84, Spacing = 12 };
        var template = LongListRow.Build();
        var view = ScrollList.Build("view", Place.At(place.X, place.Y, place.Width, place.Height), new Mask(), rows, template);
        view.Add(new LongList { Rows = rows, Scroll = view.Get<ScrollView>()!, Template = template.Get<LongListRow>()!, Count = count });
        return view;
    }

    protected override void OnStart()
    {
        Rows.Init(GetRow, (_, row) => _free.Push(row.Get<LongListRow>()!));
        Rows.ReserveItems(Count);
        Scroll.Position = new(0, .5f);
    }

    private RectTransform GetRow(int index)
    {
        if (!_free.TryPop(out var row))
        {
            var copy = Template.Object.Copy();
            copy.SetActive(true);
            Rows.Object.Add(copy);
            row = copy.Get<LongListRow>()!;
        }
        row.Show(index);
        return row.Rect;
    }
}

internal sealed class LongListRow : UiComponent
{
    [Authored] public required Label Rank { get; init; }
    [Authored] public required Label Score { get; init; }

    public static SceneObject Build()
    {
        Label rank = new() { Role = Style.Rank, Color = Style.QuietText }, score = new() { Role = Style.Amount, Align = Align.MiddleRight };
        return new("row", active: false)
        {
            Place.Size(height: 84),
            new LongListRow { Rank = rank, Score = score },
            new Button { Role = Style.Row },
            new SceneObject("rank") { Place.At(24, 0, 100, 84), rank },
            new SceneObject("name") { Place.At(132, 0, 400, 84), new Label { Text = "Racer", Role = Style.RowTitle } },
            new SceneObject("score") { Place.At(24, 0, 200, 84, Align.TopRight), score },
        };
    }

    public void Show(int index)
    {
        Rank.SetNumber(index + 1);
        Score.SetNumber(25_000 - index * 37);
    }
}
