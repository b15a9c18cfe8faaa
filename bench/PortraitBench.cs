using BenchmarkDotNet.Attributes;
using QVX.UI;

namespace Bench;

/// <summary>
/// How long it takes to draw a character's portrait, which happens once and in the background. A dialogue opens in 0.3 s; a portrait
/// that takes longer fades in late.
/// </summary>
public class PortraitBench
{
    [ParamsAllValues] public DialogPopup.NpcType Who;

    [Benchmark]
    public void Draw() => CharacterPortrait.Paint(Who.ToString()).Image.Dispose();
}
