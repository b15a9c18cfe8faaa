using Q2X.Dealer;
using QVX;
using QVX.Customizer;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace Q2X.Unlock;

/// <summary>
/// Presents a new car: its lamps come on while the camera moves round it, then a beam of light crosses it. After that the screen
/// lets the player continue.
/// </summary>
internal sealed class CarUnlockScene : Component
{
    private const double CameraSeconds = .9, Seconds = 1.6;

    private bool _isStarted;

    [Authored] public required TimelinePlayer PlayableDirector { get; init; }

    public static SceneObject Build()
    {
        var beam = LightSweep.Build(out _, strength: .4f, seconds: .6f);
        var director = new TimelinePlayer { Timeline = new(new ActiveTrack("beam", new ActiveShot(CameraSeconds, Seconds))), PlayOnEnable = false };
        director.Bind("beam", beam);
        return new("show") { director, new CarUnlockScene { PlayableDirector = director }, beam };
    }

    public void OnPlayableDirectorStopped(TimelinePlayer director)
    {
        if (!IsActiveAndEnabled) return; // the player left before the end
        director.Wrap = TimelineWrap.Hold;
        director.Play();
        director.Time = director.Duration; // set after Play, which starts over at the end of the timeline
        if (Screens.IsInStack<CarUnlockScreen>()) CarUnlockScreen.GetPresenter().OnPlayableDirectorStopped();
    }

    protected override void OnEnable()
    {
        PlayableDirector.Stopped += OnPlayableDirectorStopped;
        (PlayableDirector.Time, PlayableDirector.Wrap, _isStarted) = (0, TimelineWrap.None, false);
        FindView()?.SetValue("NewCarComes");
    }

    protected override void OnDisable() => PlayableDirector.Stopped -= OnPlayableDirectorStopped;

    protected override void Update()
    {
        var platform = Scenes.Find<CarPlatform>();
        if (!_isStarted && platform is not { IsArriving: true }) Start();
        if (PlayableDirector.Wrap == TimelineWrap.Hold || platform?.CarData?.Geometry?.Get<CarLights>() is not { } lamps) return;
        var strength = Maths.SmoothStep(0, 1, (float)(PlayableDirector.Time / CameraSeconds * 1.5 - .5));
        lamps.SetLamps(strength, strength);
    }

    private static FreeLookAxisPresetSetter? FindView() =>
        Scenes.FindAll<FreeLookAxisPresetSetter>().FirstOrDefault(static view => view.Object.Name == SceneLoader.UnlockSceneName);

    private void Start()
    {
        _isStarted = true;
        PlayableDirector.Play();
        FindView()?.SetValue("NewCar");
    }
}
