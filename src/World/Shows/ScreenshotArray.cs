using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>One picture on a sheet: a car, its look, and the angle of the camera.</summary>
internal readonly record struct Shot(string Asset, float Turn, float Rise = 8, float Distance = 10.3f, float FieldOfView = 20.5f,
    Action<CarBuilder>? Look = null);

/// <summary>Renders many cars in the studio and shows the pictures side by side.</summary>
internal sealed class ScreenshotArray : Component
{
    [Authored] public required Shot[] Shots { get; init; }
    [Authored] public required int Columns { get; init; }

    /// <summary>Replaces the studio's floor and wall with one colour.</summary>
    [Authored(Optional = true)] public Color? Backdrop { get; init; }

    protected override void OnStart()
    {
        var (width, height) = Graphics.ScreenSize;
        var rows = (Shots.Length + Columns - 1) / Columns;
        var cell = (Width: width / Columns, Height: height / rows);
        var sheet = new Texture2D(cell.Width * Columns, cell.Height * rows);
        var print = new Texture2D(1, 1);
        using var target = new Print(cell.Width, cell.Height);
        using var studio = new Studio();
        for (var i = 0; i < Shots.Length; i++)
        {
            var shot = Shots[i];
            Shoot(studio, shot, target.Target);
            print.Read(target.Target);
            Copy(print, sheet, i % Columns * cell.Width, (rows - 1 - i / Columns) * cell.Height);
        }
        sheet.Apply();
        var material = new Material("Postprocess/Sample") { MainTexture = sheet };
        Object.Add(new MeshRenderer { Mesh = FullscreenTriangle.Create("sheet"), Material = material });
        Object.Add(new Camera());
    }

    private void Shoot(Studio studio, Shot shot, RenderTarget target)
    {
        var builder = CarBuilder.NewCar(shot.Asset, physics: true, sound: false, rpm: false);
        shot.Look?.Invoke(builder);
        var car = builder.Create();
        car.SetupToTransform(Transform, steerAngle: 0, prewarm: true, allowWheelRotation: true);
        car.Vyro!.UpdateWheels();
        var body = car.Geometry!.Bounds;
        studio.Render(target, new Vector2(body.Extents.X, body.Extents.Z), shot.Turn, shot.Rise, shot.Distance, shot.FieldOfView, backdrop: Backdrop);
        car.Destroy();
    }

    private static void Copy(Texture2D from, Texture2D to, int x, int y)
    {
        for (var row = 0; row < from.Height; row++)
            from.Pixels.Slice(row * from.Width * 4, from.Width * 4).CopyTo(to.Pixels[(((y + row) * to.Width + x) * 4)..]);
    }

    private readonly struct Print(int width, int height) : IDisposable
    {
        public RenderTarget Target { get; } = new("print", width, height, depthBits: 24, samples: 4);
        public void Dispose() => Target.DestroyNow();
    }
}
