using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>
/// Counts the instructions that each shader program executes for a pixel. Mesa can log its compiler's intermediate code, before it is
/// translated for a certain GPU, and needs no GPU for that.
/// </summary>
internal sealed partial class ShaderInstructions
{
    /// <summary>Cycles taken by square roots, divisions and similar instructions.</summary>
    private const int ExpensiveCost = 4;

    private static readonly string LogFile = Path.Combine(Path.GetTempPath(), $"shaders-{Environment.ProcessId}.txt");
    private static readonly HashSet<string> Expensive = ["frcp", "frsq", "fsqrt", "fexp2", "flog2", "fsin", "fcos", "fpow", "fdiv"];

    /// <summary>Instructions without a cost of their own: renamed values, signs and constants become part of others.</summary>
    private static readonly HashSet<string> Free = ["mov", "fneg", "fabs", "vec2", "vec3", "vec4", "phi", "load_const", "undefined", "deref_var", "deref_array", "intrinsic"];

    private readonly string[] _lines;
    private readonly Dictionary<string, int> _uses = [];

    private readonly HashSet<string> _constants = [];

    /// <summary>Results of multiplications, which an addition merges with (multiply-add), and of maxima with 0, for which clamping to 1 is free.</summary>
    private readonly HashSet<string> _products = [], _maxima = [];

    private int _line, _reads;

    private ShaderInstructions(string[] lines)
    {
        _lines = lines;
        foreach (var line in lines)
            if (Step().Match(line) is { Success: true } step)
                foreach (Match value in Value().Matches(step.Groups["from"].Value)) _uses[value.Value] = _uses.GetValueOrDefault(value.Value) + 1;
    }

    /// <summary>Makes the driver log its shaders. Call it before the first window is opened: the driver reads these settings once.</summary>
    public static void EnableLogging()
    {
        foreach (var (name, value) in ((string, string)[])[("LIBGL_ALWAYS_SOFTWARE", "1"), ("MESA_GLSL", "dump"), ("MESA_LOG_FILE", LogFile), ("MESA_SHADER_CACHE_DISABLE", "true")])
            _ = SetVariable(name, value, 1);
    }

    /// <summary>Returns the instructions and texture reads of all programs created since the window was opened.</summary>
    public static Dictionary<int, (int Steps, int Reads)> Read()
    {
        _ = Flush(0);
        var found = new Dictionary<int, (int, int)>();
        var shaders = File.Exists(LogFile) ? File.ReadAllText(LogFile).Split("shader: MESA_SHADER_") : [];
        File.Delete(LogFile);
        foreach (var shader in shaders.Where(shader => shader.StartsWith("FRAGMENT", StringComparison.Ordinal)))
        {
            var counter = new ShaderInstructions(shader[shader.IndexOf("impl main", StringComparison.Ordinal)..].Split('\n')[1..]);
            found[int.Parse(Name().Match(shader).Groups[1].Value, CultureInfo.InvariantCulture)] = (counter.CountBlock(), counter._reads);
        }
        return found;
    }

    /// <summary>Counts the longer of two branches, as each pixel takes only one.</summary>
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
        if (Expensive.Contains(what)) return ExpensiveCost;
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
