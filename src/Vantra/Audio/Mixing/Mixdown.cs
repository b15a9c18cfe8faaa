using System.Runtime.InteropServices;

namespace Vantra.Audio;

/// <summary>The buses of a game, and how they are mixed to what is heard. This class adds them up.</summary>
public class Mixdown
{
    private readonly List<MixBus> _buses = [];

    public Mixdown()
    {
        Music = Add("music");
        Effects = Add("effects");
    }

    public MixBus Music { get; }

    /// <summary>For everything that is not music, and for sounds that name no bus.</summary>
    public MixBus Effects { get; }

    public ReadOnlySpan<MixBus> Buses => CollectionsMarshal.AsSpan(_buses);

    public MixBus Find(string? name) => _buses.Find(bus => bus.Name == name) ?? Effects;

    /// <summary>Called on the game's thread when a global parameter has changed.</summary>
    protected internal virtual void Set(string parameter, float value) { }

    /// <summary>Called on the audio thread with the voices of this block in the buses.</summary>
    protected internal virtual void Mix(Span<float> left, Span<float> right)
    {
        foreach (var bus in _buses)
        {
            for (var i = 0; i < left.Length; i++)
            {
                left[i] += bus.Left[i];
                right[i] += bus.Right[i];
            }
        }
    }

    protected MixBus Add(string name, MixBus? parent = null)
    {
        var bus = new MixBus(name, parent);
        _buses.Add(bus);
        return bus;
    }
}
