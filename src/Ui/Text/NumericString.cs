namespace QVX.UI;

/// <summary>
/// Formats numbers without allocations, for labels that change every frame:
/// <code>
/// _time = new NumericString("00", "000");
/// _time.SetValue(5.25);
/// label.SetText(_time.Text); // 05.250
/// </code>
/// In a format, 0 is a digit that is always written, # is a digit that is written if the number has it, and all other characters
/// are copied. The outermost placeholder takes all remaining digits.
/// </summary>
public sealed class NumericString
{
    private const char ZERO_PLACEHOLDER = '0', DIGIT_PLACEHOLDER = '#';
    private const int MaxDigits = 19, MaxFractionalDigits = 9;
    private const string AnyFraction = "0########";

    private readonly char[] _digits = new char[MaxDigits];
    private readonly char[] _buffer;
    private readonly string _integralFormat, _fractionalFormat;
    private readonly char _radixPoint;
    private readonly int _precision;
    private long? _valueLong;
    private double? _valueDouble;
    private int _length;

    /// <param name="integralFormat">Empty for "0".</param>
    /// <param name="fractionalFormat">Empty for as many digits as the number has, but at least one.</param>
    public NumericString(string integralFormat = "", string fractionalFormat = "", char radixPoint = '.')
    {
        _integralFormat = integralFormat.Length == 0 ? "0" : integralFormat;
        _fractionalFormat = fractionalFormat.Length == 0 ? AnyFraction : fractionalFormat;
        _radixPoint = radixPoint;
        _precision = Math.Min(CountPlaceholders(_fractionalFormat), MaxFractionalDigits);
        _buffer = new char[_integralFormat.Length + _fractionalFormat.Length + MaxDigits + 10];
    }

    /// <summary>The formatted number. Valid until the next value is set.</summary>
    public ReadOnlySpan<char> Text => _buffer.AsSpan(0, _length);

    public override string ToString() => new(Text);

    public void SetValue(long value)
    {
        if (_valueLong == value) return;
        (_valueLong, _valueDouble) = (value, null);
        _length = 0;
        WriteIntegral(value == long.MinValue ? long.MaxValue : Math.Abs(value), value < 0);
    }

    /// <summary>Truncates digits beyond the format. NaN and infinity give an empty text.</summary>
    public void SetValue(double value)
    {
        if (_valueDouble == value) return;
        (_valueDouble, _valueLong) = (value, null);
        _length = 0;
        if (!double.IsFinite(value)) return;

        var size = Math.Abs(value);
        // Both parts come from the same decimal number, which may have been rounded up to a whole one.
        var number = size < 1e15 ? (decimal)size : size < long.MaxValue ? (long)size : long.MaxValue;
        WriteIntegral((long)number, double.IsNegative(value) && value != 0);
        _buffer[_length++] = _radixPoint;
        WriteFraction(number % 1);
    }

    /// <summary>Formats the shortest decimal form of the value: 2.3f as 2.3 instead of 2.29999995.</summary>
    public void SetValue(float value) => SetValue(float.IsFinite(value) && MathF.Abs(value) < 1e15f ? (double)(decimal)value : value);

    private static bool IsPlaceholder(char character) => character is ZERO_PLACEHOLDER or DIGIT_PLACEHOLDER;

    private static int CountPlaceholders(string format) => format.AsSpan().Count(ZERO_PLACEHOLDER) + format.AsSpan().Count(DIGIT_PLACEHOLDER);

    /// <summary>Writes the format from its right end, so the digits start with the last one.</summary>
    private void WriteIntegral(long value, bool isNegative)
    {
        var count = 0;
        do _digits[count++] = (char)('0' + value % 10);
        while ((value /= 10) > 0);
        Write(_integralFormat, _digits.AsSpan(0, count), isBackwards: true);
        if (isNegative) _buffer[_length++] = '-';
        _buffer.AsSpan(0, _length).Reverse();
    }

    private void WriteFraction(decimal fraction)
    {
        // All digits are taken from one number, since a multiplication for each would turn the second digit of 2.3 into a 9.
        var scaled = (long)(fraction * (decimal)Math.Pow(10, _precision));
        for (var i = _precision - 1; i >= 0; i--, scaled /= 10) _digits[i] = (char)('0' + scaled % 10);
        var count = _precision;
        while (count > 1 && _digits[count - 1] == '0') count--;
        Write(_fractionalFormat, _digits.AsSpan(0, count), isBackwards: false);
    }

    private void Write(string format, ReadOnlySpan<char> digits, bool isBackwards)
    {
        var placeholders = CountPlaceholders(format);
        var zeros = format.AsSpan().Count(ZERO_PLACEHOLDER);
        for (var i = 0; i < format.Length; i++)
        {
            var character = format[isBackwards ? format.Length - 1 - i : i];
            if (!IsPlaceholder(character))
            {
                _buffer[_length++] = character;
                continue;
            }
            if (digits.Length > 0) WriteDigit(ref digits);
            else if (zeros > 0) _buffer[_length++] = '0'; // this zero is required, or one further out is
            if (character == ZERO_PLACEHOLDER) zeros--;
            if (--placeholders > 0) continue;
            while (digits.Length > 0) WriteDigit(ref digits);
        }
    }

    private void WriteDigit(ref ReadOnlySpan<char> digits)
    {
        _buffer[_length++] = digits[0];
        digits = digits[1..];
    }
}
