using Balance;
using Balance.Assets;
using QVX.Race;
using QVX.Race.TrafficLight;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The screen that the player drives with. Each race has its own.</summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 10)]
public sealed class HUDScreen : UiComponent
{
    /// <summary>Of the start light for races that name none.</summary>
    private const string DefaultLight = "TLightUiCountdown";

    /// <summary>The instruments take themselves away at the finish; then the screen may go.</summary>
    private const double CloseSeconds = .3;

    public HUDScreenPresenter Presenter { get; } = new();

    private HudViews View => Get<HudViews>()!;

    public static HUDScreen Open(DragRace dragRace)
    {
        var screen = new HUDScreen();
        screen.Presenter.Setup(dragRace);
        var hud = HudTemplate.Build();
        hud.Add(screen);
        Scenes.Active.Add(new SceneObject("HUD canvas") { new RectTransform(), new Canvas(), hud });
        return screen;
    }

    /// <summary>Harmless when there is none.</summary>
    public static void Close() => Scenes.Find<HUDScreen>()?.Object.Parent!.Destroy(CloseSeconds);

    protected override void OnWake()
    {
        View.Init(Presenter.Model);
        Repaint();
        PlaceStartLight();
    }

    protected override void LateUpdate() => Repaint();

    private void Repaint()
    {
        Presenter.UpdateModel();
        View.Repaint();
    }

    /// <summary>Lights beside the road are placed by the race itself.</summary>
    private async void PlaceStartLight()
    {
        try
        {
            var balance = Presenter.DragRace.RaceSettings!.TrafficLightBalance ?? await LoadDefaultLight();
            Lifetime.ThrowIfCancellationRequested();
            if (balance is not CountdownTrafficLightBalance { IsUi: true } countdown) return;
            if (countdown.Template.Load<SceneObject>() is not { } template || template.Get<TrafficLight>() is null) return;

            var light = template.Copy();
            var digits = light.GetAllBelow<LampsCountdownUi>(includeInactive: true).FirstOrDefault(lamp => lamp.Type == TrafficLightLamp.CountDownDigits);
            Object.Add(light);
            light.Get<TrafficLight>()!.Setup(new LogicTrafficLightCountdown(Presenter.DragRace.DragRaceProvider, digits?.Duration ?? countdown.DelayCountdown));
        }
        catch (OperationCanceledException) { } // the race is over before its light was loaded
        catch (Exception e)
        {
            EngineLog.Exception(e, this);
        }
    }

    private static async Task<TrafficLightBalance?> LoadDefaultLight()
    {
        if (await BalanceAssetManager.LoadPackageAsync() is not { } package) return null;
        var database = await Task.Run(() => BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package.Data))));
        return database.GetAll<TrafficLightBalance>().FirstOrDefault(light => light.Name == DefaultLight);
    }
}

/// <summary>Brings the control models up to date, once a frame.</summary>
public sealed class HUDScreenPresenter
{
    public HUDScreenModel Model { get; } = new();

    /// <summary>The race that is shown.</summary>
    public DragRace DragRace { get; private set; } = null!;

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

    public void UpdateModel()
    {
        var grade = Model.Tachometer.Update(Model.Burnout);
        Model.Start.Update(click: false);
        Model.Gear.Update(Model.Start.IsRaceStarted, grade);
        Model.Nitro.Update();
        Model.RaceInfo.Update();
        Model.Accelerator.Update();
        Model.Burnout.Update(grade);
        Model.Animation.Update(Model.Start.IsRaceStarted);
    }
}
