using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>One compiled variant of a shader with its uniforms.</summary>
internal sealed class GpuProgram
{
    private readonly uint _handle;
    private readonly Uniform[] _uniforms;

    private GpuProgram(uint handle, Uniform[] uniforms)
    {
        _handle = handle;
        _uniforms = uniforms;
    }

    public static GpuProgram? Compile(GL gl, string name, ShaderSource source, int pass, ulong keywords)
    {
        var program = gl.CreateProgram();
        foreach (var type in (ReadOnlySpan<ShaderType>)[ShaderType.VertexShader, ShaderType.FragmentShader])
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source.Text(type == ShaderType.VertexShader, pass, keywords));
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            {
                Log.Error($"shader {name}: {source.NameFiles(gl.GetShaderInfoLog(shader))}");
                gl.DeleteProgram(program);
                return null;
            }
            gl.AttachShader(program, shader);
            gl.DeleteShader(shader);
        }
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
        {
            Log.Error($"shader {name}: {source.NameFiles(gl.GetProgramInfoLog(program))}");
            gl.DeleteProgram(program);
            return null;
        }
        return new(program, FindUniforms(gl, program, source.Lights));
    }

    /// <summary>
    /// Makes this the active program and sets its uniforms. For each property, the first set that has a value wins; without
    /// any, the initial value in the shader file applies.
    /// </summary>
    public void Use(GraphicsDevice device, PropertySet? renderer, PropertySet material, PropertySet globals)
    {
        var gl = device.Gl;
        gl.UseProgram(_handle);
        foreach (var uniform in _uniforms)
        {
            var value = Value(renderer, uniform) ?? Value(material, uniform) ?? Value(globals, uniform);
            if (uniform.IsTexture) device.Bind(uniform.Unit, value?.Texture);
            else uniform.Upload(gl, value ?? uniform.Initial);
        }
    }

    private static PropertyValue? Value(PropertySet? set, Uniform uniform)
    {
        if (set?.Find(uniform.Id) is not { } value) return null;
        return uniform.IsTexture
            ? value.Kind == PropertyKind.Texture && value.Texture.Exists() ? value : null
            : value.Kind is PropertyKind.Vector or PropertyKind.Numbers ? value : null;
    }

    private static unsafe Uniform[] FindUniforms(GL gl, uint program, HashSet<PropertyId> lights)
    {
        var uniforms = new List<Uniform>();
        var initial = stackalloc float[16];
        var unit = 0;
        gl.UseProgram(program);
        var count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            var name = gl.GetActiveUniform(program, i, out var size, out var type);
            var location = gl.GetUniformLocation(program, name);
            if (location < 0) continue;
            var uniform = new Uniform(name.Replace("[0]", ""), location, size, type);
            uniform.IsLight = lights.Contains(uniform.Id);
            if (uniform.IsTexture)
            {
                uniform.Unit = unit++;
                gl.Uniform1(location, uniform.Unit);
            }
            else
            {
                gl.GetUniform(program, location, initial);
                uniform.Initial.Kind = size > 1 || type == UniformType.FloatMat4 ? PropertyKind.Numbers : PropertyKind.Vector;
                uniform.Initial.Vector = new(initial[0], initial[1], initial[2], initial[3]);
                uniform.Initial.Numbers = new ReadOnlySpan<float>(initial, 16).ToArray();
            }
            uniforms.Add(uniform);
        }
        return [.. uniforms];
    }
}

internal sealed class Uniform(string name, int location, int size, UniformType type)
{
    private PropertyValue? _last;
    private int _lastVersion;

    public PropertyId Id { get; } = name;
    public int Unit { get; set; }

    /// <summary>Whether the value is a colour in screen values that must be converted to linear light.</summary>
    public bool IsLight { get; set; }
    public PropertyValue Initial { get; } = new();

    public bool IsTexture => type is UniformType.Sampler2D;

    private static Vector4 ToLight(Vector4 color) =>
        new(MathF.Pow(MathF.Max(color.X, 0), 2.2f), MathF.Pow(MathF.Max(color.Y, 0), 2.2f), MathF.Pow(MathF.Max(color.Z, 0), 2.2f), color.W);

    public unsafe void Upload(GL gl, PropertyValue value)
    {
        if (_last == value && _lastVersion == value.Version) return;
        _last = value;
        _lastVersion = value.Version;

        if (value.Kind == PropertyKind.Vector)
        {
            var v = IsLight ? ToLight(value.Vector) : value.Vector;
            switch (type)
            {
                case UniformType.Float: gl.Uniform1(location, v.X); break;
                case UniformType.FloatVec2: gl.Uniform2(location, v.X, v.Y); break;
                case UniformType.FloatVec3: gl.Uniform3(location, v.X, v.Y, v.Z); break;
                case UniformType.FloatVec4: gl.Uniform4(location, v.X, v.Y, v.Z, v.W); break;
                case UniformType.Int or UniformType.Bool: gl.Uniform1(location, (int)v.X); break;
            }
            return;
        }
        fixed (float* numbers = value.Numbers)
        {
            uint Count(int width) => (uint)Math.Min(size, value.Numbers.Length / width);
            switch (type)
            {
                case UniformType.Float: gl.Uniform1(location, Count(1), numbers); break;
                case UniformType.FloatVec3: gl.Uniform3(location, Count(3), numbers); break;
                case UniformType.FloatVec4: gl.Uniform4(location, Count(4), numbers); break;
                case UniformType.FloatMat4: gl.UniformMatrix4(location, Count(16), false, numbers); break;
            }
        }
    }
}
