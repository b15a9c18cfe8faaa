using SkiaSharp;

namespace Vantra.Ui;

/// <summary>The name of a key or, while the player uses a gamepad, of its button for the same action.</summary>
public sealed class KeyName : IDisposable
{
    private readonly TextBlock _text = new() { HasMarkup = false };
    private string _key = "";
    private Icon? _icon;
    private PadMake? _pad;
    private bool _isFixed;

    public required TextStyle Style { init => _text.Style = value; }

    public string Key { get => _key; set { _key = value; UpdateText(); } }

    /// <summary>The gamepad's button for the action. Without a single one, the key is shown for gamepads, too.</summary>
    public PadButton? Button { get; set { field = value; UpdateText(); } }

    /// <summary>Whether the trigger behind a shoulder button is meant.</summary>
    public bool IsTrigger { get; set { field = value; UpdateText(); } }

    /// <summary>Whether a gamepad's button is shown now.</summary>
    public bool IsOfPad => Button is not null && _pad is not null;

    public float Width => _icon is null ? _text.PreferredWidth : _text.Style.Size;

    /// <summary>Follows the device that the player uses. Called once a frame.</summary>
    /// <returns>Whether the name has changed, and its width with it.</returns>
    public bool Follow()
    {
        if (_isFixed || _pad == Input.PadInUse) return false;
        _pad = Input.PadInUse;
        UpdateText();
        return Button is not null;
    }

    /// <summary>For pictures: shows the name for one device, whatever the player uses.</summary>
    public void ShowFor(PadMake? pad)
    {
        (_isFixed, _pad) = (true, pad);
        UpdateText();
    }

    public void Draw(Painter painter, SKRect box)
    {
        if (_icon is null)
        {
            painter.Text(_text, box, Ui.Style.Text, Align.Center);
            return;
        }
        var half = _text.Style.Size / 2;
        _icon.Draw(painter, new(box.MidX - half, box.MidY - half, box.MidX + half, box.MidY + half), Ui.Style.Text, 2.6f);
    }

    public void Dispose() => _text.Dispose();

    /// <summary>Returns the name of a button for a sentence. Printed symbols are returned as keys of localised texts.</summary>
    public static string Of(PadMake pad, PadButton button, bool isTrigger = false) => (pad, button) switch
    {
        (PadMake.PlayStation, PadButton.South) => "pad_cross",
        (PadMake.PlayStation, PadButton.East) => "pad_circle",
        (PadMake.PlayStation, PadButton.West) => "pad_square",
        (PadMake.PlayStation, PadButton.North) => "pad_triangle",
        (PadMake.Nintendo, PadButton.West) => "Y",
        (PadMake.Nintendo, PadButton.North) => "X",
        (_, PadButton.South) => "A",
        (_, PadButton.East) => "B",
        (_, PadButton.West) => "X",
        (_, PadButton.North) => "Y",
        (_, PadButton.LeftShoulder) => Shoulder(pad, 'L', isTrigger),
        (_, PadButton.RightShoulder) => Shoulder(pad, 'R', isTrigger),
        (PadMake.PlayStation, PadButton.RightStick) => "R3",
        (_, PadButton.RightStick) => "RS",
        _ => button.ToString(),
    };

    private void UpdateText()
    {
        var name = IsOfPad ? Of(_pad!.Value, Button!.Value, IsTrigger) : _key;
        _icon = name switch
        {
            "pad_cross" => Icon.Cross,
            "pad_circle" => Icon.PadCircle,
            "pad_square" => Icon.PadSquare,
            "pad_triangle" => Icon.PadTriangle,
            _ => null,
        };
        _text.Text = _icon is null ? Locales.Localize(name) : ""; // "Space" is translated, "N" is not
    }

    private static string Shoulder(PadMake pad, char side, bool isTrigger) => pad switch
    {
        PadMake.PlayStation => isTrigger ? $"{side}2" : $"{side}1",
        PadMake.Nintendo => isTrigger ? $"Z{side}" : $"{side}",
        _ => isTrigger ? $"{side}T" : $"{side}B",
    };
}
