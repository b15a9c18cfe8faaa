using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The banner with the outcome, over the running race. Closes by itself, or earlier with any press, but not before the result can be shown.</summary>
public sealed class WinLoseTransitionScreen : ScreenPresenter<WinLoseTransitionScreen, WinLoseTransitionScreenModel, WinLoseTransitionScreenView, WinLoseTransitionScreenPresenter>
{
    private double _begin;
    private bool _isSkipped;

    public float Duration { get; set; } = 2;

    /// <summary>Whether the banner has been shown for long enough.</summary>
    public static bool IsAnimationCompleted => GetPresenter().Model.AnimationCompleted;

    /// <param name="win">Null when nobody has won.</param>
    /// <param name="isAlone">Whether there was no rival.</param>
    /// <param name="settled">The screen stays until it completes, because there would be nothing else to see.</param>
    public static Task Open(bool? win, bool isAlone = false, Task? settled = null)
    {
        GetPresenter().Init(win, isAlone, settled ?? Task.CompletedTask); // before it opens, or a winner could briefly see a defeat
        return Open();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        (_begin, _isSkipped) = (GameTime.UnscaledNow, false);
    }

    protected override void Update()
    {
        var (seconds, model) = (GameTime.UnscaledNow - _begin, Presenter.Model);
        _isSkipped |= seconds > .5 && Input.AnyWentDown;
        if (model.AnimationCompleted || !model.Settled.IsCompleted || seconds < Duration && !_isSkipped) return;
        model.AnimationCompleted = true;
        Close().Forget();
    }

    [Address("Screens/WinLoseTransitionScreen")]
    private static SceneObject Template() => new WinLoseTransitionScreen { Options = { DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } }.Build(new WinLoseTransitionScreenView());
}

public sealed class WinLoseTransitionScreenModel
{
    public bool AnimationCompleted { get; set; }

    /// <summary>Completes when the result can be shown.</summary>
    public Task Settled { get; set; } = Task.CompletedTask;
    public bool YouWin { get; set; }
    public bool NobodyWins { get; set; }
    public bool IsAlone { get; set; }
}

public sealed class WinLoseTransitionScreenPresenter : Presenter<WinLoseTransitionScreenModel>
{
    public void Init(bool? win, bool isAlone, Task settled) =>
        (Model.AnimationCompleted, Model.Settled, Model.YouWin, Model.NobodyWins, Model.IsAlone) = (false, settled, win == true, win is null, isAlone);

    public override Task UpdateModel() => Task.CompletedTask;
}

/// <summary>Shows the outcome, and below it a bar for each lane; the winner's is longer.</summary>
public sealed class WinLoseTransitionScreenView : ScreenView<WinLoseTransitionScreenModel, WinLoseTransitionScreenPresenter>
{
    private const string WinText = "lbl_racescr_win", LoseText = "lbl_racescr_youlose", FinishText = "lbl_racescr_finish";

    private const float LongLane = 1250, ShortLane = .93f * LongLane;

    private static readonly TextStyle Word = new(380, 900, 75, -.015f, Capitals: true);
    private static readonly Shadow WinnersGlow = new(Style.Go.WithAlpha(.45f), 72);
    private static readonly Color[] WinColors = [Style.Go, Style.Rival], LoseColors = [Style.SecondText, Style.QuietText.WithAlpha(.6f)];

    private readonly Label _outcome = new() { Role = Word, Fit = TextFit.Shrink, Align = Align.Center };
    private Panel[] _colorSwatches = null!;
    private readonly SceneSaturation _world = new();

    protected override SceneObject Build()
    {
        Panel you = new() { CatchesPointer = false }, rival = new() { CatchesPointer = false };
        _colorSwatches = [you, rival];
        return new("WinLose")
        {
            this,
            _world,
            Motion.ShowAndHide(.2f, Motion.Fade("night"), Motion.Slide("word", new(-96, 0)), RunOut("you", .16f), RunOut("rival", .22f)),
            new SceneObject("night") { Place.Fill(), new UiGroup(), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.5f), Second = Style.Night.WithAlpha(0) } },
            new SceneObject("word") { Place.OnScreen(60, 110, 1800, 400), new UiGroup { FadesAsOne = true }, _outcome, new Localized() },
            Lane("you", 340, 508, you), Lane("rival", 333, 542, rival),
        };
    }

    public override void Repaint(WinLoseTransitionScreenModel model)
    {
        _outcome.Localize(model.NobodyWins || model.YouWin && model.IsAlone ? FinishText : model.YouWin ? WinText : LoseText);
        (_outcome.Color, _outcome.Shadow) = (model.YouWin ? Style.Go : Style.Text, model.YouWin ? WinnersGlow : null);
        _world.Saturation = model.YouWin || model.NobodyWins ? 1 : .12f;
        for (var i = 0; i < _colorSwatches.Length; i++)
        {
            var swatch = _colorSwatches[i];
            swatch.Role = new() { Fill = (model.YouWin ? WinColors : LoseColors)[i], Radius = 3, IsSlanted = true };
            var rect = (RectTransform)swatch.Transform;
            swatch.Enabled = i == 0 || !model.IsAlone;
            rect.SizeDelta = rect.SizeDelta with { X = model.NobodyWins || model.YouWin == (i == 0) ? LongLane : ShortLane };
        }
    }

    /// <summary>Builds a bar that grows from its left end.</summary>
    private static SceneObject Lane(string name, float x, float y, Panel swatch) => new(name)
    {
        new RectTransform { AnchorMin = new(.5f, 1), AnchorMax = new(.5f, 1), Pivot = new(0, .5f), AnchoredPosition = new Vector2(x - 960, -y - 10), SizeDelta = new(LongLane, 20) },
        new UiGroup(),
        swatch,
    };

    private static ClipCurve[] RunOut(string path, float delay) => [.. Motion.Fade(path), new(path, Animated.ScaleX, 0, 1, .4f, Ease.Out, delay)];
}
