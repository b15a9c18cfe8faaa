using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Points at the control that the player should press now: a ring around it and a hand above. Callers may use it before it is loaded.</summary>
public sealed class TutorialFinger : UiComponent
{
    private static TutorialFinger? Instance
    {
        get => GameLoop.Current.Part<Shown>().Finger;
        set => GameLoop.Current.Part<Shown>().Finger = value;
    }

    private sealed class Shown
    {
        public TutorialFinger? Finger { get; set; }
    }

    [Authored] public required Planimator Planimator { get; init; }
    [Authored] public required UiGroup Group { get; init; }

    // Names of the animation's states.
    [Authored] public string AnimAccel { get; init; } = "Throttle";
    [Authored] public string AnimGearUp { get; init; } = "Shift";
    [Authored] public string AnimNitro { get; init; } = "Nitro";

    /// <summary>Whether the pointer was pressed on the highlighted control in this frame.</summary>
    public static bool IsPressed => Input.PointerWentDown() && Instance is { } finger && finger.Exists() && finger.PointsAt(Input.PointerPosition);

    /// <summary>Waits until the finger is loaded.</summary>
    public static async Task<TutorialFinger> WaitInitialize()
    {
        while (!Instance.Exists()) await Frame.Next();
        return Instance!;
    }

    public static async Task PlayAccelFinger() => (await WaitInitialize()).Play(finger => finger.AnimAccel);
    public static async Task PlayGearUpFinger() => (await WaitInitialize()).Play(finger => finger.AnimGearUp);
    public static async Task PlayNitroFinger() => (await WaitInitialize()).Play(finger => finger.AnimNitro);

    public static async Task Hide()
    {
        var planimator = (await WaitInitialize()).Planimator;
        planimator.Stop();
        planimator.Object.SetActive(false);
    }

    protected override void OnWake() => Instance = this;

    /// <summary>Stays visible during a dialogue about the race, but not behind other popups.</summary>
    protected override void Update() => Group.Opacity = Screens.CurrentScreen is { Options.OpenAsPopup: true } and not DialogPopup ? 0 : 1;

    protected override void OnDestroyed()
    {
        // Another finger may have replaced this one.
        if (Instance == this) Instance = null;
        base.OnDestroyed();
    }

    private bool PointsAt(Vector2 pixel)
    {
        if (!Planimator.Object.ActiveInHierarchy || Planimator.Object.Find($"{Planimator.CurrentStateName}/ring")?.Transform is not RectTransform ring) return false;
        var middle = ring.ToWorldPoint(new(ring.Area.Center, 0));
        return Vector2.Distance(Get<Canvas>()!.FromPixels(pixel), new(middle.X, middle.Y)) <= ring.Area.Width / 2;
    }

    private void Play(Func<TutorialFinger, string> getState)
    {
        Planimator.Object.SetActive(true);
        Planimator.Play(getState(this));
    }
}
