using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A picture from the content that fills its place and is cropped to its centre.</summary>
public sealed class CroppedPicture : Graphic
{
    private Picture? _picture;
    private string _shown = "";

    [Authored] public string Address { get; set => SetPaint(ref field, value); } = "";

    protected override void Draw(Painter painter, SKRect box)
    {
        if (_shown != Address) Load();
        if (_picture is null) return;
        var image = _picture.Image;
        var scale = MathF.Max(box.Width / image.Width, box.Height / image.Height);
        var (width, height) = (box.Width / scale, box.Height / scale);
        painter.Picture(image, SKRect.Create((image.Width - width) / 2, (image.Height - height) / 2, width, height), box, Color.White);
    }

    protected override void OnDestroyed()
    {
        _picture?.DestroyNow();
        base.OnDestroyed();
    }

    private void Load()
    {
        _picture?.DestroyNow();
        _picture = Assets.ReadFile(Address) is { } file ? Picture.Decode(Address, file) : null;
        _shown = Address;
    }
}
