using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A panel about the player's current car. Updates itself, and is hidden without a car.</summary>
public abstract class CurrentCarPanel : UiComponent
{
    public UICar Car { get; protected set; } = null!;
    public UIBasicDurability Condition { get; } = new();

    /// <summary>Contains everything visible.</summary>
    protected SceneObject Content { get; set; } = null!;

    public void Repaint()
    {
        var car = Services.User.CurrentCar;
        Content.SetActive(car is not null);
        if (car is not null) Show(car);
    }

    protected virtual void Show(CarStateObject car)
    {
        Car.Set(car);
        Condition.Set(car.Id);
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += Repaint;
        Repaint();
    }

    protected override void OnDisable() => Screens.DataChanged -= Repaint;
}
