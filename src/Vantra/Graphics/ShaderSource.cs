using System.Text;
using System.Text.RegularExpressions;

namespace Vantra;

/// <summary>
/// A shader file with its includes. One file holds both stages, separated by <c>#ifdef VERTEX</c> and <c>#ifdef FRAGMENT</c>;
/// <c>VARYING</c> stands for <c>out</c> in the first and <c>in</c> in the second. Pragmas set everything else:
/// <code>
/// #pragma keywords MEDIUM_QUALITY HIGH_QUALITY
/// #pragma cull off              // off, front, back (default)
/// #pragma depth test            // off, test (no writing), write (default)
/// #pragma blend one one_minus_src_color
/// #pragma queue 3000            // 2000 is opaque; from 2500 on, drawn back to front
/// #pragma soft                  // may be drawn at half the size, with one sample per pixel
/// #pragma passes 2              // PASS is the number of the current one
/// #pragma linear _Color         // converts these colours from screen values to linear light
/// </code>
/// </summary>
internal sealed partial class ShaderSource
{
    private readonly List<string> _files = [];
    private readonly StringBuilder _text = new();

    public RenderState State = new();
    public int Queue { get; private set; } = Shader.SolidQueue;
    public int Passes { get; private set; } = 1;
    public bool IsSoft { get; private set; }
    public ulong Keywords { get; private set; }

    /// <summary>Colours that are converted to linear light.</summary>
    public HashSet<PropertyId> Lights { get; } = [];

    /// <summary>Names of all uniforms in the text, whatever the variant.</summary>
    public HashSet<PropertyId> Uniforms { get; } = [];

    public static ShaderSource Load(string path)
    {
        var source = new ShaderSource();
        source.Include(path);
        foreach (Match uniform in UniformPattern().Matches(source._text.ToString()))
            source.Uniforms.Add(uniform.Groups[1].Value);
        return source;
    }

    public string Text(bool vertex, int pass, ulong keywords)
    {
        var text = new StringBuilder("#version 410 core\n");
        text.Append(vertex ? "#define VERTEX\n#define VARYING out\n" : "#define FRAGMENT\n#define VARYING in\n");
        text.Append($"#define PASS {pass}\n");
        foreach (var keyword in new KeywordSet { Bits = keywords }.Enabled) text.Append($"#define {keyword}\n");
        return text.Append(_text).ToString();
    }

    /// <summary>Replaces the numbers by which a driver refers to files ("2:14" or "2(14)") with their names.</summary>
    public string NameFiles(string driverLog) => LogPattern().Replace(driverLog.Trim(), match =>
        int.Parse(match.Groups[1].Value) is var file && file < _files.Count
            ? $"{Path.GetFileName(_files[file])}:{match.Groups[2].Value}"
            : match.Value);

    private void Include(string path)
    {
        path = Path.GetFullPath(path);
        if (_files.Contains(path)) return;
        var number = _files.Count;
        _files.Add(path);

        _text.Append($"#line 1 {number}\n");
        var line = 0;
        foreach (var text in File.ReadLines(path))
        {
            line++;
            var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is ["#include", var file, ..])
            {
                Include(Path.Combine(Path.GetDirectoryName(path)!, file.Trim('"')));
                _text.Append($"#line {line + 1} {number}\n");
                continue;
            }
            if (words is ["#pragma", ..] && !Read(words.AsSpan(1)))
                throw new FormatException($"{path}:{line}: \"{text.Trim()}\" is not a known #pragma");
            _text.Append(words is ["#pragma", ..] ? "" : text).Append('\n');
        }
    }

    private bool Read(ReadOnlySpan<string> words)
    {
        var end = words.IndexOf("//");
        if (end >= 0) words = words[..end];
        switch (words)
        {
            case ["keywords", .. var names]:
                foreach (var name in names) Keywords |= KeywordSet.BitOf(name);
                return true;
            case ["cull", var mode]:
                return Enum.TryParse(mode, ignoreCase: true, out State.Cull);
            case ["depth", "off" or "test" or "write"]:
                State.DepthTest = words[1] != "off";
                State.DepthWrite = words[1] == "write";
                return true;
            case ["blend", var source, var target]:
                State.Blends = true;
                return Factor(source, out State.Source) && Factor(target, out State.Target);
            case ["blend", var source, var target, var sourceAlpha, var targetAlpha]:
                State.Blends = true;
                return Factor(source, out State.Source) && Factor(target, out State.Target) &&
                       Factor(sourceAlpha, out State.SourceAlpha) && Factor(targetAlpha, out State.TargetAlpha);
            case ["soft"]:
                return IsSoft = true;
            case ["queue", var number] when int.TryParse(number, out var queue):
                Queue = queue;
                return true;
            case ["linear", .. var colors]:
                foreach (var color in colors) Lights.Add(color);
                return true;
            case ["passes", var number] when int.TryParse(number, out var passes):
                Passes = passes;
                return true;
            default:
                return false;
        }

        static bool Factor(string name, out BlendFactor factor) =>
            Enum.TryParse(name.Replace("_", ""), ignoreCase: true, out factor);
    }

    [GeneratedRegex(@"\buniform\s+\w+\s+(\w+)")]
    private static partial Regex UniformPattern();

    [GeneratedRegex(@"\b(\d+)[:(](\d+)\)?", RegexOptions.CultureInvariant)]
    private static partial Regex LogPattern();
}
