using System.Numerics;
using System.Runtime.CompilerServices;
using Vantra.Ui;

namespace Vantra.Tests;

/// <summary>Renders small pictures, and checks their pixels.</summary>
[Collection("window")]
public sealed class DrawingTests : IDisposable
{
    private const int Size = 32;

    private static readonly Mesh Square = CreateSquare();

    private readonly GameHost _host = new("test", Size, Size, offscreen: true);
    private readonly Camera _camera = new() { Orthographic = true, OrthographicSize = 1, Near = 0, Far = 10, Background = Color.Black };
    private readonly RenderTarget _target = new("picture", Size, Size, depthBits: 24);

    public DrawingTests()
    {
        _camera.Target = _target;
        var camera = new SceneObject("camera") { _camera };
        camera.Transform.Position = new(0, 0, -5);
        Scenes.Active.Add(camera);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>A page may replace its pictures while it closes.</summary>
    [Fact]
    public void AFrozenScreenKeepsTheTexturesThatItShows()
    {
        var (layer, image) = (new ScreenLayer(), new RawImage());
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("screen") { layer, new SceneObject("picture") { image } } });
        Show();
        _host.Step(.02);
        layer.IsFrozen = true;
        image.Texture = null;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        for (var i = 0; i < 3; i++) _host.Step(.02);
        using var picture = _host.Capture();
        Assert.Equal(SkiaSharp.SKColors.White, picture.GetPixel(Size / 2, Size / 2));

        [MethodImpl(MethodImplOptions.NoInlining)] // otherwise, a register could keep it alive
        void Show()
        {
            image.Texture = new Texture2D(4, 4);
            ((Texture2D)image.Texture).Pixels.Fill(255);
        }
    }

    [Fact]
    public void UnreferencedResourcesAreFreedOnTheGamesThread()
    {
        var mesh = DrawAndDrop();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Assert.False(((Mesh)mesh.Target!).IsDestroyed);
        _host.Step(0);
        Assert.True(((Mesh)mesh.Target!).IsDestroyed);

        [MethodImpl(MethodImplOptions.NoInlining)] // otherwise, a register could keep it alive
        static WeakReference DrawAndDrop()
        {
            var made = Task.Run(CreateSquare).Result;
            made.Upload(keepReadable: false);
            return new(made, trackResurrection: true);
        }
    }

    [Fact]
    public void XPointsRightAndYUpAndBackFacesAreHidden()
    {
        Show(Shader("Flat"), new(.5f, .5f, 0), scale: .4f);
        Show(Shader("Flat"), new(-.5f, .5f, 0), scale: .4f, turn: 180);

        var picture = Draw();

        Assert.Equal(Color.Red, picture.GetPixel(24, 24)); // row 0 is at the bottom
        Assert.Equal(Color.Black, picture.GetPixel(8, 24));
        Assert.Equal(Color.Black, picture.GetPixel(24, 8));
    }

    [Fact]
    public void ValuesOfARendererOverrideItsMaterialWhichOverridesGlobals()
    {
        var material = Shader("Flat");
        var (first, second) = (Show(material, new(-.5f, 0, 0), .4f), Show(material, new(.5f, 0, 0), .4f));
        var strength = new PropertyId("_Strength");

        Assert.Equal(Color.Red, Draw().GetPixel(8, 16)); // the default in the shader file
        Graphics.Globals.Set(strength, 0);
        Assert.Equal(Color.Black, Draw().GetPixel(8, 16));
        material.Values.Set(strength, .2f);
        first.Values.Set(strength, .6f);
        var picture = Draw();

        Assert.Equal(.6f, picture.GetPixel(8, 16).R, .01f);
        Assert.Equal(.2f, picture.GetPixel(24, 16).R, .01f);
        Assert.True(second.Exists());
    }

    [Fact]
    public void AVariantCombinesTheKeywordsOfTheMaterialWithTheGlobalOnes()
    {
        var material = Shader("Flat");
        Show(material, Vector3.Zero, 1);

        material.SetKeyword("GREEN", true);
        Graphics.SetKeyword("BLUE", true);
        Graphics.SetKeyword("UNKNOWN_TO_IT", true);
        Assert.Equal(Color.White, Draw().GetPixel(16, 16));

        Graphics.SetKeyword("BLUE", false);
        Assert.Equal(new(1, 1, 0), Draw().GetPixel(16, 16));
    }

    [Fact]
    public void TransparentObjectsBlendWithoutChangingTheTargetsAlpha()
    {
        var solid = Shader("Flat");
        solid.Color = new(1, 0, 0, .25f);
        var glass = Shader("Glass");
        glass.Color = new(0, 0, 1, .5f);
        Show(glass, new(0, 0, -1), 1);
        Show(solid, Vector3.Zero, 1);

        var pixel = Draw().GetPixel(16, 16);

        Assert.Equal(.5f, pixel.R, .01f);
        Assert.Equal(.5f, pixel.B, .01f);
        Assert.Equal(.25f, pixel.A, .01f);
    }

    /// <summary>
    /// Soft particles are rendered to a texture of their own and then composited. They must blend like other objects, and be hidden by
    /// those in front.
    /// </summary>
    [Theory, InlineData(0), InlineData(1), InlineData(4)]
    public void SoftParticlesLookTheSameInASeparateTexture(int samples)
    {
        var (near, far, soft) = (Shader("Flat"), Shader("Flat"), Shader("Soft"));
        (near.Color, far.Color, soft.Color) = (new(0, 1, 0), new(1, 0, 0, .25f), new(0, 0, 1, .5f));
        Show(far, new(0, 0, 1), 1);
        Show(soft, Vector3.Zero, 1);
        Show(soft, new(0, 0, -.5f), 1);
        Show(near, new(-1, 0, -1), 1);
        using var target = new Resource<RenderTarget>(new("camera", Size, Size, depthBits: 24, Math.Max(samples, 1)));
        _camera.Target = samples == 0 ? null : target.Value; // null for the screen

        var draws = Graphics.CountDraws(() => _camera.Render());
        var picture = new Texture2D(1, 1);
        picture.Read(_camera.Target);

        Assert.Equal(2, draws.Count(draw => draw is { Shader: not null, Target.Name: "soft" }));
        Assert.Equal(new(0, 1, 0), picture.GetPixel(8, 16));
        var pixel = picture.GetPixel(24, 16);
        Assert.Equal(.25f, pixel.R, .01f);
        Assert.Equal(.75f, pixel.B, .01f);
        if (samples > 0) Assert.Equal(.25f, pixel.A, .01f);
    }

    [Theory, InlineData("Broken"), InlineData("NoSuchFile")]
    public void AShaderErrorIsLoggedOnceAndTheRestIsStillDrawn(string shader)
    {
        var errors = new List<string>();
        void Listen(LogMessage message) => errors.Add(message.Text);
        Log.Written += Listen;
        try
        {
            Show(Shader(shader), new(-.5f, 0, 0), .4f);
            Show(Shader("Flat"), new(.5f, 0, 0), .4f);
            Draw();
            var picture = Draw();

            Assert.Equal(Color.Black, picture.GetPixel(8, 16));
            Assert.Equal(Color.Red, picture.GetPixel(24, 16));
            Assert.Contains(shader + (shader == "Broken" ? ".glsl:5" : ""), Assert.Single(errors));
        }
        finally
        {
            Log.Written -= Listen;
        }
    }

    [Fact]
    public void OneDrawCallShowsAllInstances()
    {
        var renderer = Show(Shader("Flat"), Vector3.Zero, .25f);
        renderer.Instances = new(new(new(-2, 0, 0, 0)), new(new(2, 0, 0, 0)));

        var picture = Draw();

        Assert.Equal(Color.Red, picture.GetPixel(8, 16));
        Assert.Equal(Color.Red, picture.GetPixel(24, 16));
        Assert.Equal(Color.Black, picture.GetPixel(16, 16));
    }

    [Fact]
    public void MultisampledTargetsAreResolvedBeforeTheyAreRead()
    {
        using var turned = new Resource<RenderTarget>(new("smooth", Size, Size, depthBits: 24, samples: 4));
        Show(Shader("Flat"), Vector3.Zero, .6f).Transform.Turn(Vector3.UnitZ, 20);

        _camera.Render(turned.Value);
        var picture = Read(turned.Value);

        Assert.Contains(Enumerable.Range(0, Size), x => picture.GetPixel(x, 16).R is > .1f and < .9f);
    }

    [Fact]
    public void MipmapsAreGeneratedFromTheFirstFrameOn()
    {
        var map = new Texture2D(Size, Size, mipmaps: true);
        for (var y = Size / 4; y < Size * 3 / 4; y++)
            for (var x = Size / 4; x < Size * 3 / 4; x++)
                map.SetPixel(x, y, Color.White);
        var mirror = Shader("Mirror");
        mirror.MainTexture = map;
        using var small = new Resource<RenderTarget>(new("small", 1, 1));

        Graphics.Target = small.Value;
        Graphics.DrawNow(Square, Matrix4x4.Identity, mirror);

        Assert.Equal(.25f, Read(small.Value).GetPixel(0, 0).R, .01f);
    }

    /// <summary>Drivers finish compiling a shader when it is first used, which should happen before the effect first plays.</summary>
    [Fact]
    public void AnEffectThatHasNotPlayedIsDrawnOnceWhereverTheCameraLooks()
    {
        Scenes.Active.Add(new SceneObject("smoke") { new ParticleSystem { Material = Shader("Flat"), PlaysAtStart = false } });
        _camera.Transform.Position = new(900, 0, 300);
        var draws = 0;
        using (_host.Loop.Register(FrameStage.EndOfFrame, -100, () => draws = Graphics.Drawn.Calls)) _host.Step(0);
        Assert.Equal(1, draws);
    }

    [Fact]
    public void ACameraCanRenderWhileAnotherOneIsRendering()
    {
        var inner = new Camera { Enabled = false, Orthographic = true, OrthographicSize = 1, Target = new("inner", 8, 8), Background = new(0, 1, 0), CullingMask = 0 };
        _ = new SceneObject("inner") { inner };
        var material = Shader("Flat");
        material.Color = Color.Black;
        var renderer = Show(material, Vector3.Zero, .5f);
        renderer.WillRender += camera =>
        {
            Assert.Equal(_camera, Camera.Current);
            inner.Render();
            material.MainTexture = inner.Target;
        };

        var picture = Draw();

        Assert.Equal(new(0, 1, 0), picture.GetPixel(16, 16));
        Assert.Equal(Color.Black, picture.GetPixel(2, 2));
    }

    [Fact]
    public void AFrameWithoutChangesAllocatesNothing()
    {
        for (var i = 0; i < 50; i++) Show(Shader(i % 2 == 0 ? "Flat" : "Glass"), new(0, 0, i * .01f), .5f);
        for (var i = 0; i < 3; i++) _camera.Render();

        var before = GC.GetAllocatedBytesForCurrentThread();
        _camera.Render();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private sealed record Resource<T>(T Value) : IDisposable where T : EngineObject
    {
        public void Dispose() => Value.DestroyNow();
    }

    private static Material Shader(string name) => new(Path.Combine(AppContext.BaseDirectory, "Graphics", name));

    private static MeshRenderer Show(Material material, Vector3 place, float scale, float turn = 0)
    {
        var renderer = new MeshRenderer { Mesh = Square, Material = material };
        var shown = new SceneObject("square") { renderer };
        (shown.Transform.Position, shown.Transform.LocalScale) = (place, new(scale));
        shown.Transform.Rotation = Rotation.Euler(0, turn, 0);
        Scenes.Active.Add(shown);
        return renderer;
    }

    private Texture2D Draw()
    {
        _camera.Render();
        return Read(_target);
    }

    private static Texture2D Read(RenderTarget target)
    {
        var picture = new Texture2D(1, 1);
        picture.Read(target);
        return picture;
    }

    /// <summary>A square that faces -z, towards the camera.</summary>
    private static Mesh CreateSquare()
    {
        var mesh = new Mesh("square") { Positions = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], Bounds = new(Vector3.Zero, new(5)) };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
