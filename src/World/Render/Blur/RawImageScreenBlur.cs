using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the part of the blurred picture that lies behind an image.</summary>
public sealed class RawImageScreenBlur : UiComponent
{
    private RawImage? _image;

    [Authored(Optional = true)] public ScreenBlur? Blur { get; set; }

    /// <summary>Whether the picture also contains the content of the screen itself, if it is rendered only once.</summary>
    [Authored] public bool RequestUpdateBlurOnEnable { get; set; }

    protected override void OnWake()
    {
        _image = Get<RawImage>();
        if (_image is not null) Blur?.AddImage(_image);
    }

    protected override void OnEnable()
    {
        if (_image is null) return;
        _image.Enabled = false;
        if (ScreenBlurController.Stack is null or { BlurUIQuality: BlurQuality.Disabled }) return;
        if (RequestUpdateBlurOnEnable && Blur is { IsOneFrameBlur: true }) Blur.ForceUpdate(blurAll: true);
        _image.Enabled = true;
        _ = FitWindow(Lifetime);
    }

    /// <summary>Waits until the layout has settled.</summary>
    private async Task FitWindow(CancellationToken ended)
    {
        await Frame.Next();
        if (ended.IsCancellationRequested || _image?.Texture is null || Object.GetAbove<Canvas>() is not { } canvas) return;
        var corners = new Vector3[4];
        Rect.GetWorldCorners(corners);
        var size = canvas.PixelSize / canvas.Scale;
        _image.Window = Area.Between(corners[0].AsVector2() / size, corners[2].AsVector2() / size);
    }
}
