using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Instantiates interface templates by address.</summary>
public sealed class UIAssetManager
{
    public T Instantiate<T>(string path, Transform parent) where T : class =>
        Assets.Load<SceneObject>(path)?.Instantiate(parent).Get<T>() ?? throw new InvalidOperationException($"\"{path}\" has no {typeof(T).Name}.");
}

/// <summary>Covers a part of the interface while its data loads, with a dark overlay or custom content.</summary>
public sealed class Loading : UiComponent
{
    private const string ShowState = "show", HideState = "hide", TipsPath = "Loading-Tips";

    private static readonly BoxStyle Cover = BoxStyle.Flat(Style.Night.WithAlpha(.88f)) with { Radius = Style.Panel.Radius };

    [Inject] private readonly UIAssetManager _assetManager = null!;
    private Action? _hidingNow;
    private bool _isHiding;
    private Planimator? _customPlanimator;

    // Both animate the same overlay.
    [Authored] public required AutoAnimation FadeIn { get; init; }
    [Authored] public required AutoAnimation FadeOut { get; init; }
    [Authored] public required RectTransform CustomContentRoot { get; init; }

    /// <summary>Raised at the end of every <see cref="Hide"/>, before its callbacks.</summary>
    public event Action? OnEachHide;

    public bool Shown => FadeIn.Object.ActiveInHierarchy || _customPlanimator is not null;

    public void ShowDefault(Action? onDone = null)
    {
        if (_isHiding) EndHide();
        StopAllAnimations();
        FadeIn.Object.SetActive(true);
        FadeIn.Play(onDone);
    }

    /// <summary>Hides the overlay. Callbacks added while it is already hiding are called together with the first.</summary>
    public void Hide(Action? onDone = null)
    {
        if (!Shown)
        {
            Log.Debug("Loading Hide called while loading is not shown. Skipping");
            onDone.Fire();
            return;
        }
        if (_isHiding)
        {
            _hidingNow += onDone;
            return;
        }
        (_isHiding, _hidingNow) = (true, OnEachHide + onDone);
        StopAllAnimations();
        if (_customPlanimator is null) FadeOut.Play(EndHide);
        else if (_customPlanimator.ContainsState(HideState)) _customPlanimator.Play(HideState, EndHide);
        else EndHide();
    }

    public void ShowCustomIfNeeded(string path, Action? onShown = null)
    {
        if (Shown && !_isHiding) onShown.Fire();
        else ShowCustom(path, onShown);
    }

    /// <param name="path">Address of a template, whose states "show" and "hide" are played.</param>
    public Planimator ShowCustom(string path, Action? onShown = null)
    {
        if (_isHiding) EndHide();
        ClearCustomContent();
        StopAllAnimations();
        CustomContentRoot.Object.SetActive(true);
        var content = _customPlanimator = _assetManager.Instantiate<Planimator>(path, CustomContentRoot);
        if (content.ContainsState(ShowState)) content.Play(ShowState, onShown);
        else onShown.Fire();
        return content;
    }

    public void ShowLoadingTips(Action? onShown = null) => ShowCustomIfNeeded(TipsPath, onShown);

    public void StopAllAnimations()
    {
        FadeIn.Cancel(finalize: false);
        FadeOut.Cancel(finalize: false);
        if (_customPlanimator is { Enabled: true } custom) custom.Stop();
    }

    public void ClearCustomContent()
    {
        if (_customPlanimator is null) return;
        CustomContentRoot.DestroyChildren();
        _customPlanimator = null;
    }

    /// <summary>Creates the default overlay: a dark cover with a rotating ring.</summary>
    public static SceneObject Create()
    {
        const float seconds = .2f;
        var root = Place.Fill();
        AutoAlphaCanvas fadeIn = new() { RunOnStart = false, IgnoreTimeScale = true, TotalTime = seconds };
        AutoAlphaCanvas fadeOut = new() { RunOnStart = false, IgnoreTimeScale = true, TotalTime = seconds, From = 1, To = 0 };
        return new("Loading")
        {
            Place.Fill(),
            new Loading { FadeIn = fadeIn, FadeOut = fadeOut, CustomContentRoot = root },
            new SceneObject("shade")
            {
                Place.Fill(), new Panel { Role = Cover }, new UiGroup(), fadeIn, fadeOut,
                new SceneObject("ring") { Place.Middle(72, 72), new ProgressRing { Value = .3f }, new LoadingIndicatorRotation() },
            },
            new SceneObject("content") { root },
        };
    }

    protected override void OnWake()
    {
        DependencyInjector.Inject(this);
        FadeIn.Object.SetActive(false);
        CustomContentRoot.Object.SetActive(false);
    }

    /// <summary>Removes both kinds of content, since one may have been shown over the other.</summary>
    private void EndHide()
    {
        _isHiding = false;
        ClearCustomContent();
        CustomContentRoot.Object.SetActive(false);
        FadeOut.Object.SetActive(false);
        DelegateExtensions.ClearAndCallCopy(ref _hidingNow);
    }

    [Address(TipsPath)]
    private static SceneObject Tips()
    {
        var show = Motion.State(ShowState, Motion.Fade(""));
        return new("tips")
        {
            Place.Fill(), new Panel { Role = Cover }, new UiGroup(), new Planimator { States = { show, show.Reversed(HideState, .16f) } },
            new SceneObject("tip")
            {
                Place.Fill(64, 64, 64, 64),
                new Label { Role = Style.PopupBody, Wraps = true, Align = Align.Center }, new Localized(LoadingTips.GetRandomKey()),
            },
        };
    }
}

/// <summary>Rotates clockwise by 90 degrees per second of game time.</summary>
public sealed class LoadingIndicatorRotation : Component
{
    private const float DegreesPerSecond = -90;

    protected override void Update() => Transform.LocalRotation = Rotation.About(System.Numerics.Vector3.UnitZ, (float)(GameTime.Now * DegreesPerSecond % 360));
}
