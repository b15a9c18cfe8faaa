using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// A child of a screen's root as it was last drawn: a recording, the position and opacity that it contains, and the textures that it refers to.
/// These are kept from being collected.
/// </summary>
internal readonly record struct ScreenPart(RectTransform Rect, SKPicture Picture, SKMatrix Pose, float Opacity, Texture[] Textures);
