using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A child of a screen's root as it was last drawn: a recording, and the position and opacity that it contains.</summary>
internal readonly record struct ScreenPart(RectTransform Rect, SKPicture Picture, SKMatrix Pose, float Opacity);
