using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests;

public sealed class ObjectExtensionsTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private static readonly Func<SceneObject> Car = static () => new("car")
    {
        new SceneObject("wheels") { new SceneObject("wheel_fl") { new Probe() }, new SceneObject("wheel_fr", active: false) { new Probe() } },
        new SceneObject("wheel_spare"),
    };

    [Fact]
    public void ACopyIsAtTheOriginOfItsParentBeforeItWakes()
    {
        var parent = new SceneObject("place") { Transform = { Position = new(5, 0, 0) } };
        Scenes.Active.Add(parent);
        var wokeAt = Vector3.Zero;
        var template = new SceneObject("lamp") { Transform = { LocalPosition = new(1, 2, 3), LocalScale = new(4) } };
        var probe = new Probe();
        template.Add(probe);

        var copy = probe.Instantiate(parent.Transform);
        wokeAt = copy.Transform.Position;

        Assert.Equal(("place/lamp", new Vector3(5, 0, 0), Vector3.One), (copy.Object.Path, wokeAt, copy.Transform.LocalScale));
        parent.Transform.DestroyChildren(immediately: false);
        Assert.Empty(parent.Transform.Children);
        _loop.Step(.02);
        Assert.True(copy.IsNull());
    }

    [Fact]
    public void SearchesVisitTheTreeFromTheTopInTheOrderOfTheChildren()
    {
        var car = Car();
        Scenes.Active.Add(car);
        var wheels = car.Find("wheels")!;

        Assert.Equal(["wheel_fl", "wheel_fr", "wheel_spare"], car.SlowlyGetAllChildrenByNamePart("wheel_").Select(found => found.Name));
        Assert.Same(wheels, car.SlowlyGetFirstChildByNamePart("wheel"));
        Assert.Null(car.SlowlyGetFirstChildByName("wheel"));
        Assert.Equal("wheel_fr", car.Transform.FindRecursive("wheel_fr")!.Name);
        Assert.Equal("wheel_fl", car.SlowlyGetFirstChildByType<Probe>()!.Name);
        Assert.Equal((2, 1), (car.SlowlyGetRecoursivelyAllObjectsByType<Probe>()!.Length, car.SlowlyGetRecoursivelyAllObjectsByType<Probe>(onlyActive: true)!.Length));
        Assert.Null(wheels.Transform.Children[0].Object.SlowlyGetFirstParentByType<Probe>(excludeThis: true));
        var (left, number) = (wheels.Transform.Children[0].Object, wheels.Transform.Children[0].Object.InstanceId);
        Assert.Equal($"car>wheels>wheel_fl {{{number}}}", left.GetFullName(">", addHash: true));
        car.DestroyNow();
        Assert.Equal("NULL", left.GetFullName());
    }

    [Fact]
    public void FoundComponentsAreCachedAndMissingOnesAreSearchedForAgain()
    {
        var car = new SceneObject("car");
        Assert.Null(car.GetComponentUsingCache<Probe>());
        var first = car.Add<Probe>();
        Assert.Same(first, car.GetComponentUsingCache<Probe>());
        car.Add<Probe>();
        Assert.Single(car.GetComponentsUsingCache(typeof(Probe)));
        GetComponentWrapper.CleanCache(car);
        Assert.Equal(2, car.GetComponentsUsingCache(typeof(Probe)).Length);
    }

    [Theory]
    [InlineData(0, 0, 10, 10, 5, 5, 10, 10, 5, 5, 5, 5)]
    [InlineData(0, 0, 10, 10, 10, 2, 5, 5, 10, 2, 0, 5)] // they touch
    [InlineData(0, 0, 10, 10, 11, 2, 5, 5, 0, 0, 0, 0)]
    public void RectanglesIntersect(float x, float y, float width, float height, float x2, float y2, float width2, float height2, float ax, float ay, float aw, float ah) =>
        Assert.Equal(new Area(ax, ay, aw, ah), new Area(x, y, width, height).IntersectionRect(new(x2, y2, width2, height2)));

    [Theory]
    [InlineData(-30, 40, 0, 40)] // outside on the left
    [InlineData(70, 95, 50, 80)] // outside at the top right
    [InlineData(10, 10, 10, 10)]
    public void AnElementIsKeptInsideItsBounds(float x, float y, float keptX, float keptY)
    {
        var bounds = Box(100, 100);
        var element = Box(50, 20);
        element.Position = new(x, y, 0);

        bounds.EncloseMove(element);

        Assert.Equal(new Vector3(keptX, keptY, 0), element.Position);
        Assert.True(bounds.ContainsObject(element));

        static RectTransform Box(float width, float height)
        {
            var rect = new RectTransform { Pivot = Vector2.Zero, SizeDelta = new(width, height) };
            _ = new SceneObject("box") { rect };
            return rect;
        }
    }
}
