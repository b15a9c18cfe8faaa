using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Localises the placeholder of the input field on its object, also when the language changes.</summary>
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
