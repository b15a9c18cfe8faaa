using QVX.Presentation;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>All views of the garage, one every two seconds.</summary>
internal static class ViewsPage
{
    [Address("Gallery/Views")]
    private static SceneObject[] Build()
    {
        var camera = new Camera { Far = 200, Near = .2f };
        var car = new ShownCar { Asset = "selvane_aurel" };
        var rig = GarageViews.Rig(camera, "None");
        var soft = new DepthOfFieldEffect { Enabled = false };
        var name = new Label { Role = Style.Title };
        rig.Add(new Tour { Car = car, Setter = rig.Get<FreeLookAxisPresetSetter>()!, Soft = soft, Title = name });
        return WorldScenes.Garage(
            camera, new SceneObject("car") { car }, rig, new SceneObject("soft") { soft },
            new SceneObject("canvas") { new Canvas(), new SceneObject("name") { Place.At(64, 32, 900, 64), name } });
    }

    private sealed class Tour : Component
    {
        private const double Seconds = 2;

        private string _shown = "";

        [Authored] public required ShownCar Car { get; init; }
        [Authored] public required FreeLookAxisPresetSetter Setter { get; init; }
        [Authored] public required DepthOfFieldEffect Soft { get; init; }
        [Authored] public required Label Title { get; init; }

        protected override void Update()
        {
            var name = GarageViews.Names.ElementAt((int)(GameTime.Now / Seconds) % GarageViews.Names.Count);
            if (_shown == name) return;
            _shown = Title.Text = name;
            var geometry = Car.Car!.Geometry!;
            Setter.Body = geometry.Bounds.Transform(geometry.Transform.LocalToWorld);
            Setter.SetValue(name);
            Soft.Enabled = GarageViews.Find(name)!.DepthOfField is not null;
            if (GarageViews.Find(name)!.DepthOfField is { } range) (Soft.StartDistance, Soft.StopDistance) = range;
        }
    }
}
