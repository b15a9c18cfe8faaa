using Vantra;

namespace QVX.Render;

/// <summary>Lets screens select the view of the garage's camera by name.</summary>
public sealed class FreeLookAxisPresetSetter : Component, IGarageView
{
    /// <summary>For scenes whose cameras depend on states: each name is a trigger.</summary>
    [Authored(Optional = true)] public StateMachine? StateMachine { get; init; }

    /// <summary>Moves the camera to the view of that name in <see cref="GarageViews"/>.</summary>
    [Authored(Optional = true)] public GarageCameraMover? Mover { get; init; }

    private GarageView? _view;

    /// <summary>World bounds of the visible car's body; must be set again after a change of the car.</summary>
    public Box Body
    {
        get;
        set
        {
            field = value;
            SetInitial(immediately: false);
        }
    } = new(new(0, .65f, 0), new(.95f, .65f, 2.3f));

    /// <summary>Degrees by which the car is turned: 0 has its nose along z, 90 along x as on the strip.</summary>
    [Authored] public float Heading { get; set; }

    GarageCameraMover IGarageView.CameraMover => Mover!;

    /// <summary>Returns to the view that was selected last.</summary>
    public void SetInitial(bool immediately)
    {
        if (_view is null || Mover is null) return;
        Mover.SetDesired(_view, Body, Heading);
        if (immediately) Mover.InstantDesired();
    }

    public void SetValue(string valueName)
    {
        StateMachine?.SetTrigger(valueName);
        if (Mover is null) return;
        if (GarageViews.Find(valueName) is { } view) Mover.SetDesired(_view = view, Body, Heading);
        else Log.Error($"The garage has no view \"{valueName}\".");
    }
}
