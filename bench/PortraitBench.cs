using BenchmarkDotNet.Attributes;
using QVX.UI;

namespace Bench;

/// <summary>How long a person of the strip is being drawn, once, beside the game. A dialogue takes 0.3 s to open; above that he fades in late.</summary>
public class PortraitBench
{
    [ParamsAllValues] public DialogPopup.NpcType Who;

    [Benchmark]
    public void Draw() => CharacterPortrait.Paint(Who.ToString()).Image.Dispose();
}
