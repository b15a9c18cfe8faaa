using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>
/// How many steps a chip takes for one pixel, by program: counted in the code that Mesa's compiler makes of each shader before
/// it turns to one chip. Mesa writes it down when asked, and needs no chip for that.
/// </summary>
internal sealed partial class ShaderSteps
{
    /// <summary>Roots, divisions and the like keep a chip busy for four.</summary>
    private const int Dear = 4;

    private static readonly string LogFile = Path.Combine(Path.GetTempPath(), $"shaders-{Environment.ProcessId}.txt");
    private static readonly HashSet<string> DearOnes = ["frcp", "frsq", "fsqrt", "fexp2", "flog2", "fsin", "fcos", "fpow", "fdiv"];

    /// <summary>Names for other values, signs and constants, which other steps take along.</summary>
    private static readonly HashSet<string> Free = ["mov", "fneg", "fabs", "vec2", "vec3", "vec4", "phi", "load_const", "undefined", "deref_var", "deref_array", "intrinsic"];

    private readonly string[] _lines;
    private readonly Dictionary<string, int> _uses = [];

    private readonly HashSet<string> _constants = [];

    /// <summary>What was multiplied: a sum takes it along. What was at least nothing: that it is at most one costs nothing more.</summary>
    private readonly HashSet<string> _products = [], _maxima = [];

    private int _line, _reads;

    private ShaderSteps(string[] lines)
    {
        _lines = lines;
        foreach (var line in lines)
            if (Step().Match(line) is { Success: true } step)
                foreach (Match value in Value().Matches(step.Groups["from"].Value)) _uses[value.Value] = _uses.GetValueOrDefault(value.Value) + 1;
    }

    /// <summary>Before the first window: the driver looks at this once.</summary>
    public static void Listen()
    {
        foreach (var (name, value) in ((string, string)[])[("LIBGL_ALWAYS_SOFTWARE", "1"), ("MESA_GLSL", "dump"), ("MESA_LOG_FILE", LogFile), ("MESA_SHADER_CACHE_DISABLE", "true")])
            _ = SetVariable(name, value, 1);
    }

    /// <summary>Of all programs made since the window opened: steps, and how often they look into a texture.</summary>
    public static Dictionary<int, (int Steps, int Reads)> Read()
    {
        _ = Flush(0);
        var found = new Dictionary<int, (int, int)>();
        var shaders = File.Exists(LogFile) ? File.ReadAllText(LogFile).Split("shader: MESA_SHADER_") : [];
        File.Delete(LogFile);
        foreach (var shader in shaders.Where(shader => shader.StartsWith("FRAGMENT", StringComparison.Ordinal)))
        {
            var counter = new ShaderSteps(shader[shader.IndexOf("impl main", StringComparison.Ordinal)..].Split('\n')[1..]);
            found[int.Parse(Name().Match(shader).Groups[1].Value, CultureInfo.InvariantCulture)] = (counter.CountBlock(), counter._reads);
        }
        return found;
    }

    /// <summary>Of two ways the longer counts: a pixel takes one.</summary>
    private int CountBlock()
    {
        var steps = 0;
        while (_line < _lines.Length)
        {
            var line = _lines[_line++].Trim();
            if (line.StartsWith("if ", StringComparison.Ordinal)) steps += 1 + Math.Max(CountBlock(), CountBlock());
            else if (line.StartsWith('}')) break;
            else if (Step().Match(line) is { Success: true } step) steps += Count(step.Groups["to"].Value, step.Groups["what"].Value, step.Groups["from"].Value);
        }
        return steps;
    }

    private int Count(string to, string what, string from)
    {
        string[] values = [.. Value().Matches(from).Select(value => value.Value)];
        if (what == "load_const") _constants.Add(to);
        if (Free.Contains(what)) return 0;
        if (what == "fdiv" && _constants.Contains(values[1])) what = "fmul";
        if (DearOnes.Contains(what)) return Dear;
        if (what.StartsWith("tx", StringComparison.Ordinal) || what == "tex") _reads++;
        if (what == "fmul" && _uses[to] == 1) _products.Add(to);
        if (what == "fmax" && _uses[values[0]] == 1) _maxima.Add(to);
        return what switch
        {
            "fadd" when values.Any(_products.Remove) => 0,
            "fmin" when values.Any(_maxima.Remove) => -1,
            _ => 1,
        };
    }

    [GeneratedRegex(@"name: GLSL(\d+)")]
    private static partial Regex Name();

    [GeneratedRegex(@"(?<to>ssa_\d+) = (\(\w+\))?(?<what>\w+)(?<from>.*)")]
    private static partial Regex Step();

    [GeneratedRegex(@"ssa_\d+")]
    private static partial Regex Value();

    [DllImport("libc", EntryPoint = "setenv", CharSet = CharSet.Ansi, BestFitMapping = false, ThrowOnUnmappableChar = true)]
    private static extern int SetVariable(string name, string value, int overwrite);

    [DllImport("libc", EntryPoint = "fflush")]
    private static extern int Flush(nint all);
}
