using Silk.NET.OpenGL;

namespace Vantra.Tests;

[Collection("window")]
public class NativeWindowTests
{
    [Fact]
    public void RenderingWorksWithoutADisplay()
    {
        using var window = new NativeWindow("test", 64, 32, offscreen: true);
        var gl = window.Gl;
        gl.ClearColor(1, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        var pixel = new byte[4];
        gl.ReadPixels(0, 0, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, pixel.AsSpan());

        Assert.Equal((64, 32), window.PixelSize);
        Assert.Equal([255, 0, 0, 255], pixel);
    }
}
