using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>One kind of sound of one car, on an object of its own.</summary>
public sealed class MixerSound(CarSoundDescr description, SceneObject emitter)
{
    public string? Event => description.Event;
    public string[] Parameter => description.Parameter;
    public (string Group, string Value)[] Switch => description.Switch;
    public SceneObject Go => emitter;
    public bool IsPlaying => MixerHelper.IsPlaying(Event, Go);

    /// <param name="onEnd">Called with the playing id when the sound has ended completely.</param>
    /// <returns>The playing id; 0 when nothing sounds.</returns>
    public uint Play(Action<uint>? onEnd = null) => SoundEvents.Post(Event, Go, onEnd);

    /// <param name="transitionDuration">Milliseconds.</param>
    public void Stop(int transitionDuration) => SoundEvents.Stop(Event, Go, transitionDuration * .001f);

    public void SetParameterValue0(float value, bool global) => SetParameter(0, value, global);
    public void SetParameterValue1(float value, bool global) => SetParameter(1, value, global);
    public void SetParameterValue2(float value, bool global) => SetParameter(2, value, global);

    public void SetParameterValue01(float value0, float value1, bool global)
    {
        SetParameter(0, value0, global);
        SetParameter(1, value1, global);
    }

    public void SetParameterValue012(float value0, float value1, float value2, bool global)
    {
        SetParameterValue01(value0, value1, global);
        SetParameter(2, value2, global);
    }

    public void SetSwitchValue0() => SetSwitch(0);
    public void SetSwitchValue1() => SetSwitch(1);
    public void SetSwitchValue2() => SetSwitch(2);

    public void SetSwitchValue01()
    {
        SetSwitch(0);
        SetSwitch(1);
    }

    public void SetSwitchValue012()
    {
        SetSwitchValue01();
        SetSwitch(2);
    }

    /// <summary>Sets a parameter by its index; an index that the event does not use is ignored.</summary>
    internal void SetParameter(int slot, float value, bool global = false)
    {
        if (slot < Parameter.Length) SoundEvents.SetParameter(Parameter[slot], value, global ? null : Go);
    }

    private void SetSwitch(int slot)
    {
        if (slot < Switch.Length) SoundEvents.SetSwitch(Switch[slot].Group, Switch[slot].Value, Go);
    }
}
