using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

/// <summary>The constants passed to the post-processing shaders.</summary>
public sealed class ChainNumberTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(9, 2.5f, new[] { .1855f, .2728f, .1085f, .0233f, .0027f }, new[] { 0, 1.4207f, 3.3452f, 5.2769f, 7.2176f })]
    [InlineData(3, 1, new[] { .5449f, .2276f }, new[] { 0, 1.1192f })]
    public void ABlurPreservesBrightness(int taps, float sigma, float[] weights, float[] offsets)
    {
        var kernel = new GaussianBlurConstantsCalculator(taps);
        kernel.Evaluate(sigma);

        Assert.Equal(weights, kernel.Weights, (a, b) => MathF.Abs(a - b) < .0001f);
        Assert.Equal(offsets, kernel.Offsets, (a, b) => MathF.Abs(a - b) < .0001f);
        Assert.Equal(1, 2 * kernel.Weights.Sum() - kernel.Weights[0], .00001f);
    }

    [Fact]
    public void NeutralColourSettingsChangeNothing()
    {
        var (first, second) = PostProcessorRenderer.ComputeColorCorrection(new(), saturationFactor: 1);

        Assert.Equal(new(1, 1, 1, 0), first);
        Assert.Equal(Vector4.Zero, second);
    }

    [Theory, InlineData(1, 0, 1), InlineData(0, -.25f, 1)]
    public void TheToneCurveReachesWhiteAtTheEndOfItsRange(float linearity, float square, float slope) =>
        Assert.Equal(new(square, slope, 2, 0), PostProcessorRenderer.ComputeHdrConstant(2, linearity));

    [Fact]
    public void ColourSettingsAreInterpolatedAndCanReverseHalfway()
    {
        ColorCorrectionSettings plain = new(), grey = new() { Saturation = 0 };
        var blender = new ColorCorrectionBlender(plain);

        Assert.Equal(1, blender.Blend(grey, .1f, .2f).Saturation); // starts the transition
        Assert.Equal(.5f, blender.Blend(grey, .1f, .2f).Saturation, .001f);
        Assert.Equal(.5f, blender.Blend(plain, .1f, .2f).Saturation, .001f); // reverses immediately, from the current value
        Assert.Equal(.75f, blender.Blend(plain, .1f, .2f).Saturation, .001f);
        Assert.Equal(1, blender.Blend(plain, .1f, .2f).Saturation, .001f);
    }

    [Fact]
    public void DistanceIsPackedForTheActiveBlur()
    {
        var dof = DepthOfFieldRenderer.PreparePackAlphaConst(new());
        Assert.Equal((0, 1), (5 * dof.X + dof.Y, MathF.Round(20 * dof.X + dof.Y, 5)));
        Assert.Equal(new(0, 0, 0, 1), DepthOfFieldRenderer.PreparePackAlphaConst(new() { StartDistance = 5, StopDistance = 5 }));

        var world = MotionBlurRenderer.PreparePackAlphaConst(new(), blurStaticScene: true);
        Assert.Equal((0, 1), (1 * world.Z + world.W, 0 * world.Z + world.W)); // cars stay sharp
    }

    [Theory, InlineData(100, 1, .5f), InlineData(100, .25f, .25f), InlineData(400, 1, 1), InlineData(100, 0, 0)]
    public void MotionBlurDependsOnSpeedAndTimeScale(float speed, float timeScale, float strength) =>
        Assert.Equal(strength, new MotionBlurEffect().GetStrength(speed, timeScale), .0001f);

    [Theory, InlineData(.1f, 0, .1f), InlineData(.3f, 1, .19655f), InlineData(5, 1, 1.5f)]
    public void ASmallCircleOfConfusionIsHardlyBlurred(float radius, float intensity, float blur)
    {
        var effect = new DepthOfFieldEffect { CircleOfConfusionRadius = radius };

        Assert.Equal(intensity, effect.EffectIntensity, .0001f);
        Assert.Equal(blur, effect.GaussianBlurRadius, .0001f);
    }

    [Fact]
    public void TheVignetteIsStrongestWhenLookingAlongTheStrip()
    {
        var effect = new VignetteEffect { Color = Color.Black, BeginRadius = .2f, ExpandRadius = .3f };

        var along = effect.GetConstant(100, Vector3.UnitX);

        Assert.Equal(0, .04f * along.X + along.Y, .0001f); // starts here
        Assert.Equal(1, .25f * along.X + along.Y, .0001f);
        Assert.Equal(Vector4.Zero, effect.GetConstant(100, Vector3.UnitZ));
        Assert.Equal(Vector4.Zero, new VignetteEffect { ExpandRadius = 0 }.GetConstant(100, Vector3.UnitX));
    }

    [Fact]
    public void PixelsAreMappedToTheCornersOfClipSpace()
    {
        var flipped = PixelToPixel.PixelToClipSpace(4, 2, isOpenGlCoords: false);
        Assert.Equal(new(-1, 1), PixelToPixel.ApplyTransform(flipped, 0, 0));
        Assert.Equal(new(1, -1), PixelToPixel.ApplyTransform(flipped, 4, 2));

        var texel = PixelToPixel.CombineTransforms(PixelToPixel.TexelToTexcoord(8, 16), PixelToPixel.PixelToClipSpace(1, 1));
        Assert.Equal(new(-1, -1), PixelToPixel.ApplyTransform(texel, 0, 0));
        Assert.Equal(new(1, 1), PixelToPixel.ApplyTransform(texel, 8, 16));
    }

    [Fact]
    public void TheLastActiveEffectOfATypeIsUsed()
    {
        MotionBlurEffect first = new(), second = new();
        Scenes.Active.Add(new SceneObject("effects") { first, second });
        Assert.Equal(second, MotionBlurEffect.ActiveInstance);

        first.Enabled = false;
        Assert.Equal(second, MotionBlurEffect.ActiveInstance);
        Assert.True(PostProcessor.IsMotionBlurActive);

        Scenes.Active.Add(new SceneObject("intro") { new DepthOfFieldEffect() });
        Assert.False(PostProcessor.IsMotionBlurActive); // depth of field has priority
    }
}
