using System.Numerics;
using QVX.Presentation;
using QVX.Render;
using QVX.Sound;
using Vantra;

namespace QVX.Race;

/// <summary>The scenes of races. Track records know them by name.</summary>
internal static class RaceScenes
{
    /// <summary>Distance from the burnout to the start line.</summary>
    private const float BurnoutMetres = 18.69f;

    /// <summary>Where the start light stands.</summary>
    public const float LightX = 4.4f;

    [Address("RaceDragStripV2Night")] private static SceneObject[] Strip() => Build();
    [Address("RaceDownTownNight")] private static SceneObject[] DownTownNight() => Build();
    [Address("RaceDownTownDay")] private static SceneObject[] DownTownDay() => Build(TimeOfDay.Evening);
    [Address("RaceDownTownMorning")] private static SceneObject[] DownTownMorning() => Build(TimeOfDay.Morning);

    private static SceneObject[] Build(TimeOfDay hour = TimeOfDay.Night)
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        Transform start = Place("start", 0, StripPlan.Lane), startOpponent = Place("start opponent", 0, -StripPlan.Lane);
        Transform burnout = Place("burnout", -BurnoutMetres, StripPlan.Lane), burnoutOpponent = Place("burnout opponent", -BurnoutMetres, -StripPlan.Lane);
        Transform preStage = Place("pre-stage", -.2f, 0), stage = Place("stage", -.02f, 0), light = Place("start light", LightX, 0);
        var controller = new DragRace
        {
            StartPoint = start, StartPointOpponent = startOpponent, BurnoutPoint = burnout, BurnoutPointOpponent = burnoutOpponent,
            PreStagePoint = preStage, StagePoint = stage, TrafficLightRoot = light,
        };
        var lamps = LampTemplates.Setter();
        var race = new SceneObject("race")
        {
            controller, new RaceHandover { DragRace = controller }, new StripTrack { Race = controller, Hour = hour },
            lamps, new RaceEnvironment { MainCamera = camera, CarLightsSetter = lamps },
        };
        foreach (var place in (Transform[])[start, startOpponent, burnout, burnoutOpponent, preStage, stage, light]) race.Add(place.Object);
        var view = WorldScenes.Stage(camera, isRace: true, hour);
        camera.Object.Add(new ScreenFade { FadeOutTime = .4f });
        return [view, race, FilmSet.Create(camera), new SceneObject("director") { new RacePause(), new RivalFastForward(), new BrakeLamps(), new RaceVibration() }, DrivingPostEffects.Create()];
    }

    private static Transform Place(string name, float x, float z) => new SceneObject(name) { Transform = { LocalPosition = new(x, 0, z) } }.Transform;
}
