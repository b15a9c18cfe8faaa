using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps what stands in the empty field of its object in the chosen language.</summary>
public sealed class PlaceholderText : UiComponent
{
    public required string Key { get; init; }

    protected override void OnEnable()
    {
        Locales.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisable() => Locales.Changed -= Refresh;

    private void Refresh() => Get<InputField>()!.Placeholder = Locales.Localize(Key);
}
