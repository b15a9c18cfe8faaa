using Balance;
using Balance.Assets;
using QVX.Race;
using QVX.Race.TrafficLight;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The screen that is shown while driving, repainted in every frame. Its state belongs to one race: screens are unloaded between
/// races, so that each race creates a new one.
/// </summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 10)]
public sealed class HUDScreen : ScreenPresenter<HUDScreen, HUDScreenModel, HUDScreenView, HUDScreenPresenter>
{
    /// <summary>Name of the countdown on the screen, for races whose own light stands on the strip.</summary>
    private const string Countdown = "TLightUiCountdown";

    protected override bool FollowsData => false;

    public static Task Open(DragRace dragRace)
    {
        GetPresenter().Setup(dragRace);
        return Open();
    }

    /// <summary>The instruments are connected to the race and painted when the screen wakes.</summary>
    protected override async Task AsyncActivate() => await Frame.Next();

    protected override void OnWake()
    {
        if (!Presenter.HasRace)
        {
            Enabled = false; // only the template is shown, without a race
            return;
        }
        View!.Init(Presenter);
        RepaintNow();
        PlaceStartLight();
    }

    protected override void LateUpdate()
    {
        if (Presenter.DragRace.Enabled) RepaintNow(); // the player has left otherwise, and it keeps its contents while it disappears
    }

    [Address("Screens/HUDScreen")]
    private static SceneObject Template()
    {
        var hud = HudTemplate.Build();
        hud.Add(new HUDScreen { Options = { DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } });
        hud.Add(new HUDScreenView());
        return Motion.Screen(hud);
    }

    /// <summary>Adds the countdown of the last seconds. Lights on the strip are placed by the race itself.</summary>
    private async void PlaceStartLight()
    {
        try
        {
            var countdown = Presenter.DragRace.RaceSettings!.TrafficLightBalance as CountdownTrafficLightBalance ?? await LoadCountdown();
            Lifetime.ThrowIfCancellationRequested();
            if (countdown is not { IsUi: true }) return;
            if (countdown.Template.Load<SceneObject>() is not { } template || template.Get<TrafficLight>() is null) return;

            var light = template.Copy();
            var digits = light.GetAllBelow<LampsCountdownUi>(includeInactive: true).FirstOrDefault(lamp => lamp.Type == TrafficLightLamp.CountDownDigits);
            Object.Add(light);
            light.Get<TrafficLight>()!.Setup(new LogicTrafficLightCountdown(Presenter.DragRace.DragRaceProvider, digits?.Duration ?? countdown.DelayCountdown));
        }
        catch (OperationCanceledException) { } // the race is over before its light was loaded
        catch (Exception e)
        {
            Log.Error(e, this);
        }
    }

    private static async Task<CountdownTrafficLightBalance?> LoadCountdown()
    {
        return (await GameContent.LoadAsync()).GetAll<CountdownTrafficLightBalance>().FirstOrDefault(light => light.Name == Countdown);
    }
}

/// <summary>Hands the control models to the instruments.</summary>
public sealed class HUDScreenView : ScreenView<HUDScreenModel>
{
    private HudViews _views = null!;

    public void Init(HUDScreenPresenter presenter) => (_views = Get<HudViews>()!).Init(presenter.Model);

    public override void Repaint(HUDScreenModel model) => _views.Repaint();
}

/// <summary>Brings the control models up to date.</summary>
public sealed class HUDScreenPresenter : Presenter<HUDScreenModel>
{
    /// <summary>The race that is shown.</summary>
    public DragRace DragRace { get; private set; } = null!;
    public bool HasRace => DragRace is not null;

    public void Setup(DragRace dragRace)
    {
        DragRace = dragRace;
        Model.Tachometer.Setup(dragRace);
        Model.Nitro.Setup(dragRace);
        Model.RaceInfo.Setup(dragRace);
        Model.Accelerator.Setup(dragRace);
        Model.Gear.Setup(dragRace);
        Model.Burnout.Setup(dragRace, Model.Tachometer.MaxRevLimiter);
        Model.Start.Setup(dragRace);
        Model.Animation.Setup(dragRace);
    }

    public override Task UpdateModel()
    {
        var grade = Model.Tachometer.Update(Model.Burnout);
        Model.Start.Update(click: false);
        Model.Gear.Update(Model.Start.IsRaceStarted, grade);
        Model.Nitro.Update();
        Model.RaceInfo.Update();
        Model.Accelerator.Update();
        Model.Burnout.Update(grade);
        Model.Animation.Update(Model.Start.IsRaceStarted);
        return Task.CompletedTask;
    }
}
