using Vantra;

namespace QVX.Render;

/// <summary>
/// The noise texture of all world shaders: tiling smooth noise, from coarse in red to fine in alpha. Each channel is equalised, so that a
/// threshold equals a share of the area. Published as <c>_Noise</c>.
/// </summary>
public static class NoiseTexture
{
    private const int Size = 512;
    private static readonly (int Cells, int Octaves)[] Channels = [(8, 5), (16, 5), (64, 3), (170, 2)];
    private static readonly Lazy<Texture2D> Texture = new(Create);

    public static Texture2D Shared => Texture.Value;

    private static Texture2D Create()
    {
        var texture = new Texture2D(Size, Size, mipmaps: true) { Name = "noise", Wrap = TextureWrap.Repeat, Anisotropy = 8 };
        var channels = new byte[Channels.Length][];
        Parallel.For(0, channels.Length, i => channels[i] = Channel(Channels[i].Cells, Channels[i].Octaves, seed: i + 1));
        var pixels = texture.Pixels;
        for (var i = 0; i < Size * Size; i++)
            for (var c = 0; c < 4; c++)
                pixels[i * 4 + c] = channels[c][i];
        texture.MakeMipmaps();
        return texture;
    }

    private static byte[] Channel(int cells, int octaves, int seed)
    {
        var heights = new float[Size * Size];
        var strength = 1f;
        for (var octave = 0; octave < octaves && cells <= Size; octave++, cells *= 2, strength /= 2)
            Add(heights, cells, strength, new Random(seed * 31 + octave));
        return Equalise(heights);
    }

    private static void Add(float[] heights, int cells, float strength, Random random)
    {
        var lattice = new float[cells * cells];
        foreach (ref var value in lattice.AsSpan()) value = random.NextSingle() * strength;
        var places = new (int Cell, int Next, float Share)[Size];
        for (var i = 0; i < Size; i++) places[i] = Place(i);
        for (var y = 0; y < Size; y++)
        {
            var (row, nextRow, v) = places[y];
            for (var x = 0; x < Size; x++)
            {
                var (column, nextColumn, u) = places[x];
                var low = lattice[row * cells + column] * (1 - u) + lattice[row * cells + nextColumn] * u;
                var high = lattice[nextRow * cells + column] * (1 - u) + lattice[nextRow * cells + nextColumn] * u;
                heights[y * Size + x] += low * (1 - v) + high * v;
            }
        }

        (int Cell, int Next, float Share) Place(int pixel)
        {
            var at = (float)pixel * cells / Size;
            var cell = (int)at;
            var t = at - cell;
            return (cell, (cell + 1) % cells, t * t * (3 - 2 * t));
        }
    }

    /// <summary>Replaces each height by the share of the area that lies lower.</summary>
    private static byte[] Equalise(float[] heights)
    {
        const int Steps = 1 << 16;
        var counts = new int[Steps];
        var highest = heights.Max();
        foreach (var height in heights) counts[Step(height)]++;
        for (int i = 0, below = 0; i < Steps; i++) (counts[i], below) = (below, below + counts[i]);
        return Array.ConvertAll(heights, height => (byte)(counts[Step(height)] * 256L / heights.Length));

        int Step(float height) => (int)(height / highest * (Steps - 1));
    }
}
