using System.Numerics;
using QVX.Render;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Renders small pictures with the post-processing passes, and checks their pixels.</summary>
[Collection("window")]
public sealed class ChainPictureTests : IDisposable
{
    private const int Width = 128, Height = 64;

    private readonly GameHost _host = new("test", Width, Height, offscreen: true);
    private readonly Camera _camera = new() { FieldOfView = 60, Near = .1f, Far = 100 };

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ComposingWithoutEffectsKeepsThePicture()
    {
        var source = new Texture2D(Width, Height);
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                source.SetPixel(x, y, new(x / (float)Width, y / (float)Height, .5f));
        var nothing = new RenderTarget("nothing", 4, 4);
        Graphics.Target = nothing;
        Graphics.Clear(Color.Black);
        var chain = PostProcessor.Common;
        chain.InitComponents(isUltra: false);
        var compose = chain.CreateMaterial(PostProcessorRenderer.ComposeShader, isRenderToBackbuffer: false);
        compose.Values.Set(Snid.PreComposeTex, nothing);

        var result = new RenderTarget("result", Width, Height);
        chain.Blit(result, source, compose, TextureFilter.Point);

        var picture = Read(result);
        for (var i = 0; i < picture.Pixels.Length; i++)
            Assert.InRange(picture.Pixels[i] - source.Pixels[i], -1, 1); // film grain
    }

    [Fact]
    public void DuringDevelopmentAFailedPassIsRed()
    {
        AppContext.SetSwitch("Vantra.IsDevelopment", true);
        var chain = PostProcessor.Common;
        chain.InitComponents(isUltra: false);
        var result = new RenderTarget("result", 8, 8);

        chain.Blit(result, null, chain.CreateMaterial("Postprocess/Nowhere", isRenderToBackbuffer: false), TextureFilter.Point);
        AppContext.SetSwitch("Vantra.IsDevelopment", false);

        Assert.Equal(Color.Red, Read(result).GetPixel(4, 4));
    }

    [Theory, InlineData(QualityLevel.Medium), InlineData(QualityLevel.High)]
    public void ALampHasABloomAndTheCornersStayDark(QualityLevel tier)
    {
        Quality.Settings.QualityLevel = tier;
        Scenes.Active.Add(WorldScenes.Stage(_camera), Square(new(0, 0, 10), .7f, Color.White));

        _host.Step(.016);
        _host.Step(.016);

        var picture = Read(null);
        var way = new[] { 0, 12, 20, 60 }.Select(x => picture.GetPixel(Width / 2 + x, Height / 2).G).ToArray();
        Assert.True(way[0] > .95f && way[1] > .02f, string.Join(' ', way));
        Assert.True(way[0] > way[1] && way[1] > way[2] && way[2] >= way[3], string.Join(' ', way));
        Assert.InRange(picture.GetPixel(1, 1).R, 0, .03f);
    }

    [Theory, InlineData(QualityLevel.Medium), InlineData(QualityLevel.High)]
    public void ObjectsBeyondTheFocusAreBlurred(QualityLevel tier)
    {
        Quality.Settings.QualityLevel = tier;
        var focus = new DepthOfFieldEffect { StartDistance = 1, StopDistance = 2, Enabled = false };
        Scenes.Active.Add(WorldScenes.Stage(_camera), Square(new(0, 0, 10), 2, new(.5f, .5f, .5f)), new SceneObject("focus") { focus });

        var sharp = EdgeWidth();
        focus.Enabled = true;
        Assert.True(EdgeWidth() > sharp + 3);
        focus.Enabled = false;
        Assert.Equal(sharp, EdgeWidth());

        int EdgeWidth()
        {
            _host.Step(.016);
            _host.Step(.016);
            var picture = Read(null);
            var full = picture.GetPixel(Width / 2, Height / 2).G;
            return Enumerable.Range(0, Width).Count(x => picture.GetPixel(x, Height / 2).G is var green && green > .1f * full && green < .9f * full);
        }
    }

    [Theory, InlineData(QualityLevel.Medium), InlineData(QualityLevel.High)]
    public void SpeedBlursTheStreetButNotTheCars(QualityLevel tier)
    {
        Quality.Settings.QualityLevel = tier;
        var (street, car, followed) = (Block(new(10, 0, 6)), Block(new(10, 0, -6)), new FollowedCar());
        PostProcessor.ExcludeFromMotionBlur(car);
        Scenes.Active.Add(WorldScenes.Stage(_camera, isRace: true), street, car);
        _camera.Transform.Rotation = Rotation.Look(Vector3.UnitX);
        GraphicsController.ActiveInstance!.Init(null, null, followed);
        var still = Row();

        followed.SpeedKmh = 250;
        var change = Row().Zip(still, (fast, slow) => MathF.Abs(fast - slow)).ToArray();

        var isStreetLeft = _camera.WorldToViewport(new(10, 0, 6)).X < .5f;
        var (left, right) = (change[..(Width / 2)].Max(), change[(Width / 2)..].Max());
        Assert.True((isStreetLeft ? left : right) > .2f && (isStreetLeft ? right : left) < .1f, $"{left} {right}");

        float[] Row()
        {
            _host.Step(.016);
            _host.Step(.016);
            var picture = Read(null);
            return [.. Enumerable.Range(0, Width).Select(x => picture.GetPixel(x, Height / 2).G)];
        }

        static SceneObject Block(Vector3 place) => new("block")
        {
            new MeshRenderer
            {
                Mesh = Shapes.Box, Material = new("World/Solid"), LocalBounds = new(place, Vector3.One),
                Instances = new(new Instance(new(place, 0), new(1, 1, 1, 0), new(.2f, .2f, .2f, 1), new(0, 0, 0, 1))),
            },
        };
    }

    private sealed class FollowedCar : IPostProcessorCar
    {
        public float SpeedKmh { get; set; }
        public Vector3 Position => default;
    }

    [Theory, InlineData(QualityLevel.Medium), InlineData(QualityLevel.High)]
    public void APopupHasTheBlurredSceneBehindIt(QualityLevel tier)
    {
        Quality.Settings.QualityLevel = tier;
        ScreenBlurController.Stack = new OnePopup();
        var blur = new ScreenBlur { GaussBlurEnabled = true };
        var ground = new RawImage();
        Scenes.Active.Add(
            WorldScenes.Stage(_camera), Square(new(0, 0, 10), 3, new(0, 1, 0)),
            new SceneObject("popup") { new ScreenBlurController(), blur, new SceneObject("ground") { ground, new RawImageScreenBlur { Blur = blur } } });
        _host.Step(.016);
        _host.Step(.016);

        var picture = Read((RenderTarget)ground.Texture!);
        var (middle, corner) = (picture.GetPixel(picture.Width / 2, picture.Height / 2), picture.GetPixel(0, 0));
        Assert.True(middle is { G: > .5f, R: < .3f }, $"{middle}");
        Assert.True(corner.G < .1f, $"{corner}");
        Assert.Equal((1, 1), (middle.A, corner.A)); // whatever alpha the scene has
    }

    private sealed class OnePopup : IBlurStack
    {
        public BlurQuality BlurUIQuality => BlurQuality.Always;
        public int BlurLayer => 0;
        public int CurrentBlurInStackIndex => 0;
        public int GetInStackIndex(ScreenBlurController screen) => 0;
        public void RenderBlurUI(RenderTarget rt, bool renderAll) { }
    }

    [Fact]
    public void AFloorReflectsWhatIsAboveIt()
    {
        var lamp = new Vector3(-2, 1, 10);
        var floor = new SceneObject("floor") { new PlanarReflection { OffsetY = 0 } };
        var eye = new SceneObject("camera") { _camera };
        eye.Transform.Position = new(0, 1.5f, 0);
        Scenes.Active.Add(eye, floor, Square(lamp, .4f, new(0, 1, 0)), Square(new(2, -1, 10), .4f, Color.White)); // the last one is below the floor

        _camera.Render();

        var mirrored = Read((RenderTarget)Graphics.Globals.GetTexture("global_PlanarReflectionTex")!);
        Assert.Equal(new(0, 1, 0), Seen(lamp with { Y = -lamp.Y }));
        Assert.Equal(default, Seen(new(2, 1, 10)).WithAlpha(0));
        Assert.Equal(default, Seen(new(2, -1, 10)).WithAlpha(0));

        // The reflection is upside down, which its material takes into account.
        Color Seen(Vector3 point)
        {
            var place = _camera.WorldToViewport(point);
            return mirrored.GetPixel((int)(place.X * mirrored.Width), (int)((1 - place.Y) * mirrored.Height));
        }
    }

    [Fact]
    public void ALampBehindAWallIsNotVisible()
    {
        Scenes.Active.Add(WorldScenes.Stage(_camera), Square(new(2, 0, 5), .8f, new(.1f, .1f, .1f)));
        var (chain, checker) = (PostProcessor.Common, PostProcessor.Common.VisibilityChecker);
        var (open, hidden) = (VisibilityPass.AllocateVisibilityID(), VisibilityPass.AllocateVisibilityID());
        _host.Step(.1);

        Request(new(-2, 0, 8), open);
        Request(new(3.2f, 0, 8), hidden);
        _host.Step(.1);
        Graphics.Target = chain.Flares!.VisibilityMapA;
        checker.UpdateVisibilityTexture(_camera.Target!, chain.Flares.VisibilityMapB);

        var map = Read(chain.Flares.VisibilityMapA);
        Assert.Equal((1, 0), (MathF.Round(map.GetPixel(open, 0).R, 1), MathF.Round(map.GetPixel(hidden, 0).R, 1)));

        void Request(Vector3 lamp, int id)
        {
            checker.FastTransform(out var screen, out _, lamp);
            checker.RequestVisibilityCheck(ref screen, id);
        }
    }

    [Fact]
    public void AFlareKeepsItsColourUntilItIsChanged()
    {
        Scenes.Active.Add(WorldScenes.Stage(_camera));
        var (colors, checker) = (PostProcessor.Common.Flares!.ColorMap, PostProcessor.Common.VisibilityChecker);
        var allVisible = new Texture2D(1, 1);
        allVisible.SetPixel(0, 0, Color.White);
        checker.SetColorsForColorPass([0xFFFFFFFF]);

        for (var frame = 0; frame < DynamicMesh.BufferCount; frame++)
        {
            Graphics.Target = colors;
            checker.UpdateColorTexture(allVisible);
            Assert.Equal(Color.White, Read(colors).GetPixel(0, 0));
        }
    }

    [Theory, InlineData(QualityLevel.Medium), InlineData(QualityLevel.High)]
    public void AllRenderTargetsFollowTheSizeOfTheWindow(QualityLevel tier)
    {
        Quality.Settings.QualityLevel = tier;
        Scenes.Active.Add(WorldScenes.Stage(_camera), new SceneObject("floor") { new PlanarReflection { OffsetY = -1 } });
        _host.Step(.016);

        Input.Feed(InputEvent.Resize(66, 40));
        _host.Step(.016);

        Assert.Equal((68, 40), (_camera.Target!.Width, _camera.Target.Height)); // a size that can be divided by four
        Assert.Equal(34, Graphics.Globals.GetTexture("global_PlanarReflectionTex")!.Width);
        Assert.NotEqual(Color.Red, Read(null).GetPixel(30, 20));
    }

    [Fact]
    public void ASmallerSceneResolutionStillFillsTheWindow()
    {
        Quality.Settings.QualityLevel = QualityLevel.Medium;
        _camera.Background = Color.White;
        Scenes.Active.Add(WorldScenes.Stage(_camera));
        _host.Step(.016);

        GraphicsController.ActiveInstance!.SetRenderScale(.5f);
        _host.Step(.016);

        Assert.Equal((Width / 2, Height / 2), (_camera.Target!.Width, _camera.Target.Height));
        Assert.All([(2, 2), (Width - 3, Height - 3)], place => Assert.InRange(Read(null).GetPixel(place.Item1, place.Item2).G, .5f, 1));

        GraphicsController.ActiveInstance.ApplyQuality(QualityLevel.High, overrideAuto: true);
        Assert.Equal(Width, _camera.Target.Width); // the player's choice overrides the machine's
    }

    [Fact]
    public void TheSelectedQualityAppliesImmediatelyAndIsSaved()
    {
        Scenes.Active.Add(WorldScenes.Stage(_camera));
        var controller = GraphicsController.ActiveInstance!;
        Assert.False(_camera.Enabled); // it is drawn by the post-processing chain

        controller.ApplyQuality(QualityLevel.Medium, overrideAuto: true);
        Assert.False(Quality.Settings.IsQualityLevelSetByPlayer); // it was selected already

        controller.ApplyQuality(QualityLevel.Low, overrideAuto: true);
        Assert.True(_camera is { Enabled: true, Target: null });
        Assert.False(Graphics.HasKeyword(GraphicsController.MediumQualityShaders));
        Assert.True(Quality.Settings.IsQualityLevelSetByPlayer);
        Input.Feed(InputEvent.Resize(66, 40));
        _host.Step(.016);
        Assert.True(_camera is { Enabled: true, Target: null }); // still without the post-processing chain

        controller.ApplyQuality(QualityLevel.High, overrideAuto: true);
        Assert.Equal(4, _camera.Target!.Samples);
        Assert.True(Graphics.HasKeyword(PostProcessorCommon.WriteBloomAndDepthKeyword));
    }

    private static SceneObject Square(Vector3 place, float size, Color color)
    {
        var mesh = new Mesh("square")
        {
            Positions = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
            Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
        };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        mesh.FitBounds();
        var square = new SceneObject("square") { new MeshRenderer { Mesh = mesh, Material = new("Plain") { Color = color } } };
        (square.Transform.Position, square.Transform.LocalScale) = (place, new(size));
        return square;
    }

    private static Texture2D Read(RenderTarget? target)
    {
        var picture = new Texture2D(1, 1);
        picture.Read(target);
        return picture;
    }
}
