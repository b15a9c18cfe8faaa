using System.Numerics;
using System.Runtime.InteropServices;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Tests.Presentation;

public sealed class RendererBatcherTests : IDisposable
{
    private readonly GameLoop _loop = new();

    static RendererBatcherTests() => Catalogue.Add(typeof(CarPictureRenderer).Assembly);

    public void Dispose() => _loop.Dispose();

    /// <summary>A bonnet in its own colour is drawn separately, and no part of the car is lost.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void InARacePartsWithTheSameMaterialAreDrawnTogether(bool hasOwnBonnet)
    {
        var (shown, raced) = (Build(inRace: false, hasOwnBonnet), Build(inRace: true, hasOwnBonnet));
        var (before, after) = (Body(shown), Body(raced));

        Assert.Equal(before.Sum(part => part.Mesh!.Indices.Length), after.Sum(part => part.Mesh!.Indices.Length));
        var batch = Assert.Single(after, part => part.Object.Name == "CarPaintBatch");
        Assert.InRange(after.Length, 2, before.Length - 4);
        Assert.Equal(hasOwnBonnet, after.Any(part => part.Object.Name == "hood_paint"));
        Assert.Contains(raced.MeshRenderers, known => known.MeshRenderer == batch);
        Assert.All(raced.MeshRenderers, known => Assert.True(known.MeshRenderer.Exists()));
    }

    /// <summary>They still rotate independently.</summary>
    [Fact]
    public void InARaceAllWheelsAreDrawnTogether()
    {
        var (shown, raced) = (Build(inRace: false, hasOwnBonnet: false), Build(inRace: true, hasOwnBonnet: false));
        var camera = new SceneObject("camera") { new Camera() };
        camera.Transform.Position = new(0, 0, -10);
        Scenes.Active.Add(camera);

        Assert.DoesNotContain(raced.Wheels, wheel => wheel.Locator.Object.GetAllBelow<MeshRenderer>().Any());
        var batch = raced.Object.Get<MeshRenderer>()!;
        MeshRenderer[] parts = [.. shown.Wheels.SelectMany(wheel => wheel.Locator.Object.GetAllBelow<MeshRenderer>())];
        Assert.Equal(parts.Sum(part => part.Mesh!.Indices.Length), batch.Mesh!.Indices.Length);

        foreach (var angle in (float[])[0, 50])
        {
            raced.WheelRearRight.Locator.LocalEulerAngles = new(angle, 0, 0);
            _loop.Step(.02);
            var places = MemoryMarshal.Cast<float, Matrix4x4>(batch.Values.GetNumbers("_Places"));
            Assert.True(places.Contains(raced.WheelRearRight.Tire!.LocalToWorld), $"{angle}");
        }
    }

    [Theory]
    [InlineData(QualityLevel.Medium, false)]
    [InlineData(QualityLevel.High, true)]
    public void WindowsAreDrawnTwiceIfMotionBlurIsActive(QualityLevel tier, bool isTwice)
    {
        Quality.Settings.QualityLevel = tier;
        var car = Build(inRace: true, hasOwnBonnet: false);
        Scenes.Active.Add(car.Object);
        var second = Array.Find(Body(car), part => part.Object.Name == "CarWindowAlphaWrite");
        Assert.Equal(isTwice, second is not null);

        _loop.Step(.02);
        Assert.NotEqual(true, second?.Enabled);
        Scenes.Active.Add(new SceneObject("blur") { new MotionBlurEffect() });
        _loop.Step(.02);
        Assert.NotEqual(false, second?.Enabled);
    }

    private static CarGeometry Build(bool inRace, bool hasOwnBonnet)
    {
        var builder = CarBuilder.NewCar("kettra_boxen", physics: true, sound: false, rpm: false).For(inRace, null);
        if (hasOwnBonnet) builder.CustomPartColor(CarPart.Hood, Color.Black);
        return builder.Create().Geometry!;
    }

    private static MeshRenderer[] Body(CarGeometry car) => [.. car.BodyLocator.Object.GetAllBelow<MeshRenderer>().Where(part => part.Mesh is { VertexCount: > 0 })];
}
