using QVX.Render;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>A popup over a scene and its screen, both blurred behind it.</summary>
internal static class BlurPage
{
    [Address("Gallery/Blur")]
    private static SceneObject[] Build()
    {
        var blur = new ScreenBlur { GaussBlurEnabled = true, GaussianBlurRadius = 1.6f, GaussCountTap = GaussianBlurSampleCount.Taps_7 };
        var popup = new SceneObject("popup")
        {
            new ScreenLayer(), new ScreenBlurController(), blur,
            new SceneObject("ground") { Place.Fill(), new RawImage(), new RawImageScreenBlur { Blur = blur } },
            new SceneObject("veil") { Place.Fill(), new Panel { Role = Style.Veil } },
            new SceneObject("box")
            {
                Place.Middle(820, 420),
                new Panel { Role = Style.Popup },
                new SceneObject("title") { Place.At(48, 44, 724, 60), new Label { Text = "Sell this car?", Role = Style.Title } },
                new SceneObject("text")
                {
                    Place.At(48, 124, 724, 120),
                    new Label { Text = "You get 42 500 coins. Its upgrades go with it.", Role = Style.PopupBody, Color = Style.SecondText, Wraps = true },
                },
                new SceneObject("keep") { Place.At(58, 288, 330, 88), new Button { Text = "Keep", Role = Style.Primary } },
                new SceneObject("sell") { Place.At(432, 288, 330, 88), new Button { Text = "Sell", Role = Style.Danger } },
            },
        };
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var scene = WorldScenes.Garage(camera, new SceneObject("stack") { new TwoScreens { Popup = popup } }, new SceneObject("canvas")
        {
            new Canvas(),
            new SceneObject("garage")
            {
                new ScreenLayer(), new ScreenBlurController(),
                new SceneObject("title") { Place.At(64, 32, 420, 64), new Label { Text = "Garage", Role = Style.Title } },
                new SceneObject("card") { Place.At(64, 144, 436, 480), new Panel() },
                new SceneObject("race") { Place.At(1430, 890, 416, 128), new Button { Text = "Race", Role = Style.Primary } },
            },
            popup,
        });
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new(0, .62f, 0));
        return scene;
    }

    /// <summary>Stands for the screen manager: one screen, and a popup over it.</summary>
    private sealed class TwoScreens : Component, IBlurStack
    {
        [Authored] public required SceneObject Popup { get; init; }

        public BlurQuality BlurUIQuality => Quality.Level == QualityLevel.Low ? BlurQuality.OneFrameOnly : BlurQuality.Always;
        public int BlurLayer { get; } = Layers.Define("UI Blur");
        public int CurrentBlurInStackIndex => 1;

        public int GetInStackIndex(ScreenBlurController screen) => screen.Object == Popup ? 1 : 0;

        public void RenderBlurUI(RenderTarget rt, bool renderAll) =>
            InterfacePicture.DrawOver(rt, renderAll ? ~0u : ~Layers.Mask(BlurLayer));

        protected override void OnWake() => ScreenBlurController.Stack = this;

        protected override void Update() => GameLoop.Current.Part<Interface>().Layers = Layers.Mask(BlurLayer);
    }
}
