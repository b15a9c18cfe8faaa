using System.Globalization;
using System.Numerics;
using Vantra;
using Vantra.Gui;
using Vantra.Ui;

namespace Utility.Gui.Editor;

/// <summary>Fields, lists and lines that most windows of developer tools need.</summary>
public static class GuiUtils
{
    private static readonly Color Grey = new(.5f, .5f, .5f);

    private static GuiStyle? _horizontalLineStyle, _listItemStyle, _labelRightAlignedStyle, _labelLeftAlignedStyle, _labelCenterAlignedStyle, _labelLabelRichTextStyle;

    /// <returns>The old value while the text is no number.</returns>
    public static float DrawFloatField(float value, params GuiOption[] options) => DrawFloatField(value, true, null, options);

    /// <inheritdoc cref="DrawFloatField(float,GuiOption[])"/>
    public static float DrawFloatField(float value, bool isEnabled, GuiStyle? style, params GuiOption[] options)
    {
        var shown = Show(value);
        var text = DrawField(shown, typed => Read(typed) is { } number ? Show(number) : shown, isEnabled, style, options);
        return text != shown && Read(text) is { } typed ? typed : value;

        static string Show(float number) => number.ToString("0.0#", CultureInfo.InvariantCulture);
        static float? Read(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    /// <returns>The old value while the text is no number.</returns>
    public static int DrawIntField(int value, params GuiOption[] options) => DrawIntField(value, true, null, options);

    /// <inheritdoc cref="DrawIntField(int,GuiOption[])"/>
    public static int DrawIntField(int value, bool isEnabled, GuiStyle? style, params GuiOption[] options)
    {
        var text = DrawField(Show(value), typed => Show(Read(typed) ?? value), isEnabled, style, options);
        return Read(text) ?? value;

        static string Show(int number) => number.ToString(CultureInfo.InvariantCulture);
        static int? Read(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    public static bool DrawToggle(bool value, string text, bool isEnabled = true, GuiStyle? style = null, params GuiOption[] options)
    {
        GuiLayout.Enabled = isEnabled;
        value = GuiLayout.Toggle(value, text, style, options);
        GuiLayout.Enabled = true;
        return value;
    }

    /// <param name="isFilteredFunc">Which elements are shown; all without it.</param>
    public static void DrawDataListScrollView<T>(string? label, ref Vector2 scrollPosition, IEnumerable<T>? dataList, Action<T> drawListItemAction,
        GuiStyle? labelStyle = null, GuiOption[]? labelOptions = null, bool alwaysShowHorizontal = false, bool alwaysShowVertical = false,
        GuiStyle? scrollStyle = null, GuiOption[]? scrollOptions = null, Func<T, bool>? isFilteredFunc = null)
    {
        using var all = GuiLayout.Vertical();
        if (!string.IsNullOrEmpty(label)) GuiLayout.Label(label, labelStyle, labelOptions);
        using var view = GuiLayout.ScrollView(ref scrollPosition, alwaysShowHorizontal, alwaysShowVertical, scrollStyle, scrollOptions);
        foreach (var element in dataList ?? [])
            if (isFilteredFunc is null || isFilteredFunc(element)) drawListItemAction(element);
    }

    /// <inheritdoc cref="DrawDataListScrollView{T}(string,ref Vector2,IEnumerable{T},Action{T},GuiStyle,GuiOption[],bool,bool,GuiStyle,GuiOption[],Func{T,bool})"/>
    public static void DrawDataListScrollView<T>(string? label, ref Vector2 scrollPosition, IEnumerable<T>? dataList, Func<T, string> getDataLabelFunc,
        GuiStyle? labelStyle = null, GuiOption[]? labelOptions = null, bool alwaysShowHorizontal = false, bool alwaysShowVertical = false,
        GuiStyle? scrollStyle = null, GuiOption[]? scrollOptions = null, Func<T, bool>? isFilteredFunc = null) =>
        DrawDataListScrollView(label, ref scrollPosition, dataList, (T element) => GuiLayout.Label(getDataLabelFunc(element)),
            labelStyle, labelOptions, alwaysShowHorizontal, alwaysShowVertical, scrollStyle, scrollOptions, isFilteredFunc);

    /// <param name="selectedIdx">Becomes -1, and <paramref name="selectedData"/> null, when the list has become too short for it.</param>
    /// <param name="drawListItemFunc">Draws an element, is told whether it is the selected one, and returns whether it was clicked.</param>
    /// <param name="isFilteredFunc">Which elements are shown; all without it.</param>
    public static void DrawSelectableDataListScrollView<T>(string? label, ref Vector2 scrollPosition, IReadOnlyList<T>? dataList, ref int selectedIdx, ref T? selectedData,
        Func<T, bool, bool> drawListItemFunc, GuiStyle? labelStyle = null, bool alwaysShowHorizontal = false, bool alwaysShowVertical = false,
        GuiStyle? scrollStyle = null, GuiOption[]? scrollOptions = null, Func<T, bool>? isFilteredFunc = null)
    {
        using (GuiLayout.Vertical())
        {
            if (!string.IsNullOrEmpty(label)) GuiLayout.Label(label, labelStyle);
            using var view = GuiLayout.ScrollView(ref scrollPosition, alwaysShowHorizontal, alwaysShowVertical, scrollStyle, scrollOptions);
            for (var i = 0; i < dataList?.Count; i++)
            {
                if (isFilteredFunc?.Invoke(dataList[i]) == false) continue;
                var background = GuiLayout.BackgroundColor;
                var isClicked = drawListItemFunc(dataList[i], i == selectedIdx);
                GuiLayout.BackgroundColor = background;
                if (isClicked) selectedIdx = i;
            }
        }
        if (selectedIdx < 0 || selectedIdx >= (dataList?.Count ?? 0)) (selectedIdx, selectedData) = (-1, default);
        else selectedData = dataList![selectedIdx];
    }

    /// <inheritdoc cref="DrawSelectableDataListScrollView{T}(string,ref Vector2,IReadOnlyList{T},ref int,ref T,Func{T,bool,bool},GuiStyle,bool,bool,GuiStyle,GuiOption[],Func{T,bool})"/>
    public static void DrawSelectableDataListScrollView<T>(string? label, ref Vector2 scrollPosition, IReadOnlyList<T>? dataList, ref int selectedIdx, ref T? selectedData,
        Func<T, string> getDataLabelFunc, GuiStyle? labelStyle = null, bool alwaysShowHorizontal = false, bool alwaysShowVertical = false,
        GuiStyle? scrollStyle = null, GuiOption[]? scrollOptions = null, Func<T, bool>? isFilteredFunc = null) =>
        DrawSelectableDataListScrollView(label, ref scrollPosition, dataList, ref selectedIdx, ref selectedData, (element, isSelected) =>
        {
            GuiLayout.BackgroundColor = isSelected ? Grey : Color.Clear;
            return GuiLayout.Button(getDataLabelFunc(element), GetListButtonStyle());
        }, labelStyle, alwaysShowHorizontal, alwaysShowVertical, scrollStyle, scrollOptions, isFilteredFunc);

    /// <returns>-1 when there is none.</returns>
    public static int FindSelectedIndex<T>(IEnumerable<T>? collection, Func<T, bool> isSelectedFunc) =>
        collection?.Index().Where(entry => isSelectedFunc(entry.Item)).Select(static entry => entry.Index).DefaultIfEmpty(-1).First() ?? -1;

    /// <param name="isUpdate">Becomes true when something changed; the caller clears it.</param>
    public static void ProcessFilterStringDraw(string name, ref bool state, ref string request, ref bool isUpdate)
    {
        using var row = GuiLayout.Horizontal();
        var (isOn, text) = (GuiLayout.Toggle(state, name, null, new GuiOption(MinWidth: 75)), request);
        if (state) text = GuiLayout.TextField(request, null, new GuiOption(MaxWidth: 400));
        isUpdate |= isOn != state || text != request;
        (state, request) = (isOn, text);
    }

    public static void DrawHorizontalLine()
    {
        var color = GuiLayout.Color;
        GuiLayout.Color = color.WithAlpha(color.A / 2);
        GuiLayout.Box("", _horizontalLineStyle ??= new() { Background = Color.White, Margin = new(0, 4), FixedHeight = 1, StretchesWidth = true });
        GuiLayout.Color = color;
    }

    public static GuiStyle GetListButtonStyle() =>
        _listItemStyle ??= GuiLayout.Skin.Button with { Alignment = Align.MiddleLeft, Margin = default, StretchesWidth = true };

    public static GuiStyle GetLabelRightAlignedStyle() => _labelRightAlignedStyle ??= GuiLayout.Skin.Label with { Alignment = Align.BottomRight, Margin = default };
    public static GuiStyle GetLabelLeftAlignedStyle() => _labelLeftAlignedStyle ??= GuiLayout.Skin.Label with { Alignment = Align.MiddleLeft, Margin = default };
    public static GuiStyle GetLabelCenterAlignedStyle() => _labelCenterAlignedStyle ??= GuiLayout.Skin.Label with { Alignment = Align.Center, Margin = default };
    public static GuiStyle GetLabelRichTextStyle() => _labelLabelRichTextStyle ??= GuiLayout.Skin.Label with { HasRichText = true };

    /// <summary>Has the style of lines created again.</summary>
    public static void Reset() => _horizontalLineStyle = null;

    private static string DrawField(string text, Func<string, string> show, bool isEnabled, GuiStyle? style, GuiOption[] options)
    {
        GuiLayout.Enabled = isEnabled;
        text = GuiLayout.TextField(text, show, style, options);
        GuiLayout.Enabled = true;
        return text;
    }
}
