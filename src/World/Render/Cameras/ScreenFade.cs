using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.Render;

/// <summary>
/// Fades a camera's picture to one colour, holds it there, and brings the picture back. Belongs on the camera. The interface is not
/// affected. The fade uses unscaled time, so it continues while the game is paused.
/// </summary>
public sealed class ScreenFade : Component
{
    private static readonly PropertyId ColorId = "_color", LeftId = "_Left";

    private Material? _material;
    private Mesh? _quad;
    private Label? _debugText;
    private State _state;
    private float _time;
    private bool _stopOnWait = true;

    public enum State { Idle = 0, FadeIn = 1, FadeInLastFrame = 2, FadeWait = 3, FadeHalfOut = 4, FadeOut = 5 }

    // Seconds. The picture stays covered for half of FadeOutTime before it comes back.
    [Authored] public float FadeInTime { get; set; } = .5f;
    [Authored] public float FadeWaitTime { get; set; } = .1f;
    [Authored] public float FadeOutTime { get; set; } = .5f;
    [Authored] public Color FadeColor { get; set; } = Color.Black;

    /// <summary>Whether to show the name of the active camera.</summary>
    [Authored] public bool ShowDebugText { get; set; }

    /// <summary>White while the picture is fully visible, <see cref="FadeColor"/> while it is fully covered.</summary>
    public Color CurrentColor { get; private set; } = Color.Black;
    public bool IsActive => _state != State.Idle;
    public State CurrentState => _state;

    /// <summary>Each handler is called only once: when the picture is fully covered, and when it is fully visible again.</summary>
    public event Action? OnFadedCallback, OnUnFadedCallback;

    /// <summary>The visible share of the picture.</summary>
    private float Left => _state switch
    {
        State.FadeOut => Maths.InverseLerp(0, FadeOutTime, _time),
        State.FadeIn => 1 - Maths.InverseLerp(0, FadeInTime, _time),
        _ => 0,
    };

    /// <summary>Covers the picture. If it is just coming back, the fade continues from there.</summary>
    /// <param name="stopOnWait">Whether the picture stays covered until <see cref="StartUnfadeEffect"/>.</param>
    public void StartEffect(bool stopOnWait)
    {
        _stopOnWait = stopOnWait;
        _time = _state switch
        {
            State.Idle or State.FadeWait => 0,
            State.FadeOut => FadeInTime * (1 - Left),
            _ => _time,
        };
        _state = State.FadeIn;
        UpdateColor();
    }

    public void StartFadeWithoutCallback() => StartEffect(stopOnWait: true);

    public void StartUnfadeEffect()
    {
        GoTo(State.FadeHalfOut);
        UpdateColor();
    }

    public void StartUnfadeWithoutCallback() => StartUnfadeEffect();

    protected override void OnEnable() => Camera.Rendered += Draw;
    protected override void OnDisable() => Camera.Rendered -= Draw;

    protected override void Update()
    {
        if (ShowDebugText) Describe();
        if (!IsActive) return;
        Graphics.RequestRedraw();
        UpdateColor();
        _time += GameTime.UnscaledDelta;
        switch (_state)
        {
            case State.FadeIn when _time >= FadeInTime:
                GoTo(State.FadeInLastFrame);
                break;
            case State.FadeInLastFrame:
                _state = State.FadeWait;
                Raise(ref OnFadedCallback);
                break;
            case State.FadeWait when _stopOnWait:
                _time = 0;
                break;
            case State.FadeWait when _time >= FadeWaitTime:
                GoTo(State.FadeHalfOut);
                break;
            case State.FadeHalfOut when _time >= FadeOutTime / 2:
                GoTo(State.FadeOut);
                break;
            case State.FadeOut when _time >= FadeOutTime:
                GoTo(State.Idle);
                Raise(ref OnUnFadedCallback);
                break;
        }
    }

    private void GoTo(State state) => (_state, _time) = (state, 0);

    private void UpdateColor() => CurrentColor = Color.LerpUnclamped(FadeColor, Color.White, Left);

    private static void Raise(ref Action? callback) => DelegateExtensions.ClearAndCallCopy(ref callback);

    private void Draw(Camera camera)
    {
        if (!IsActive || camera.Object != Object) return;
        _material ??= new("Postprocess/ScreenFade");
        _quad ??= FullscreenQuad.CreateSimpleMesh("fade");
        _material.Values.Set(ColorId, CurrentColor);
        _material.Values.Set(LeftId, Left);
        var outer = Graphics.Target;
        Graphics.Target = camera.ActiveTarget;
        Graphics.DrawNow(_quad, Matrix4x4.Identity, _material);
        Graphics.Target = outer;
    }

    private void Describe()
    {
        if (_debugText is null)
        {
            _debugText = new() { Role = Style.Note };
            Object.Add(new SceneObject("camera text") { new Canvas { TakesPointer = false }, new SceneObject("text") { Place.OnScreen(8, 8, 900, 28), _debugText } });
        }
        _debugText.Text = $"{Name}: {Get<CameraBrain>()?.Description ?? "(none)"}";
    }
}
