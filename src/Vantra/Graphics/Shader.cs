namespace Vantra;

/// <summary>
/// A shader file and its compiled variants. Found by name: "Postprocess/Compose" is
/// <c>content/shaders/Postprocess/Compose.glsl</c>.
/// </summary>
public sealed class Shader : EngineObject
{
    public const int SolidQueue = 2000;

    /// <summary>From this queue on, objects are drawn after all opaque ones, back to front.</summary>
    public const int TransparentQueue = 2500;

    private static readonly Dictionary<string, Shader?> Known = [];

    private readonly ShaderSource _source;
    private readonly Dictionary<(ulong Keywords, int Pass), GpuProgram?> _programs = [];
    private GraphicsDevice? _device;

    private Shader(string name, ShaderSource source)
    {
        Name = name;
        _source = source;
    }

    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content", "shaders");

    public int Queue => _source.Queue;
    public int PassCount => _source.Passes;

    /// <summary>Whether drawing at half the size, or with one sample per pixel, makes no visible difference.</summary>
    internal bool IsSoft => _source.IsSoft;

    internal RenderState State => _source.State;

    /// <summary>Returns the shader of that name; null, with one error in the log, when there is none.</summary>
    public static Shader? Find(string name)
    {
        lock (Known) return Known.TryGetValue(name, out var shader) ? shader : Known[name] = Load(name);
    }

    private static Shader? Load(string name)
    {
        try
        {
            var path = Path.Combine(Folder, name + ".glsl");
            if (File.Exists(path)) return new(name, ShaderSource.Load(path));
            Log.Error($"The shader {path} does not exist");
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            Log.Error($"shader {name}: {e.Message}");
        }
        return null;
    }

    /// <summary>Whether any variant has that property.</summary>
    public bool Has(PropertyId property) => _source.Uniforms.Contains(property);

    /// <summary>Returns the program for those of the keywords that the shader knows; null when it does not compile.</summary>
    internal GpuProgram? Program(GraphicsDevice device, ulong keywords, int pass)
    {
        if (_device != device)
        {
            _device = device;
            _programs.Clear();
        }
        var key = (keywords & _source.Keywords, pass);
        if (_programs.TryGetValue(key, out var program)) return program;
        return _programs[key] = GpuProgram.Compile(device.Gl, Name, _source, pass, key.Item1);
    }
}
