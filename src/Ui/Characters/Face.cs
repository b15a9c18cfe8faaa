using SkiaSharp;
using static QVX.UI.PortraitBrush;

namespace QVX.UI;

/// <summary>A face that is turned a little to the right.</summary>
internal sealed record Face(string Outline, SKColor Skin, SKColor Brow, string Brows)
{
    public const string
        Slim = "M114 128C114 82 144 56 184 56C226 56 248 86 248 126C248 146 247 158 243 174C238 200 224 230 206 245Q197 252 185 247C158 236 130 212 121 182C116 166 114 146 114 128Z",
        Round = "M111 130C111 84 144 56 184 56C226 56 251 88 251 128C251 152 251 166 246 182C238 208 222 228 205 239Q194 245 181 240C152 230 125 212 117 186C112 170 111 148 111 130Z",
        Strong = "M110 128C110 82 142 54 184 54C228 54 251 84 251 126C251 146 250 160 247 176C245 206 236 230 216 248Q200 257 182 253C152 246 124 222 117 186C112 166 110 146 110 128Z";

    private const string
        Eye = "M-19 3Q-11 -7 1 -8Q13 -7 19 2Q11 8 1 8.5Q-11 8 -19 3Z",
        Lash = "M-23 5Q-14 -11 2 -12.5Q15 -12 22 1Q13 -6.5 2 -7.5Q-10 -6.5 -18 3.5Z",
        Crease = "M-19 -8Q-7 -17 7 -16Q15 -15 20 -9Q11 -13.5 1 -13.5Q-9 -13.5 -19 -8Z",
        NearEar = "M120 136C104 126 94 140 98 160C102 178 112 188 122 184Z",
        FarEar = "M246 140C258 132 263 146 260 162C257 176 250 184 242 182Z";

    private static readonly SKColor Black = new(0x16, 0x0C, 0x1C);

    /// <summary>How far the eyes are open; 1 is fully open.</summary>
    public float Open { get; init; } = 1;
    public float EyeSize { get; init; } = 1;

    /// <summary>Where the eyes look, relative to the tip of the nose: negative is back over the near shoulder.</summary>
    public float Gaze { get; init; }

    /// <summary>How far the face is turned less than usual; with 8 it looks straight ahead.</summary>
    public float Front { get; init; }

    /// <summary>Width and length relative to the standard nose.</summary>
    public SKSize NoseSize { get; init; } = new(1, 1);
    public SKColor Iris { get; init; } = new(0x4A, 0x2C, 0x2A);
    public bool HasEars { get; init; }

    /// <summary>Shape that casts a shadow on the forehead.</summary>
    public string Fringe { get; init; } = "";

    private SKColor Dark => Shade(Skin, .68f);

    public void Draw(PortraitBrush brush)
    {
        if (HasEars)
        {
            brush.Body(NearEar, Shade(Skin, .3f), 5, 0);
            brush.Body(FarEar, Shade(Skin, .3f), 0, 4);
        }
        brush.Fill(Outline, Mix(Skin, new(0x60, 0x30, 0x60), .14f));
        using (brush.Inside(Outline))
        {
            using (Turned(brush)) DrawLight(brush);
            using (brush.Moved(5, 9)) brush.Fill(Fringe, Dark, .5f);
        }
        using var turned = Turned(brush);
        DrawNose(brush);
        using (brush.Moved(162, 150, EyeSize, EyeSize)) DrawEye(brush, Gaze);
        using (brush.Moved(221, 150, -(.8f + .02f * Front) * EyeSize, EyeSize)) DrawEye(brush, -Gaze);
        brush.Fill(Brows, Brow);
    }

    /// <summary>Offsets drawing to match the turned face, for parts on it such as glasses.</summary>
    public SKAutoCanvasRestore Turned(PortraitBrush brush) => brush.Moved(-Front, 0);

    public void Smile(PortraitBrush brush)
    {
        using var turned = Turned(brush);
        brush.Fill("M171 207Q187 207 198 209Q202 211 206 209Q214 207 228 204Q213 217 199 217Q185 217 171 207Z", Mix(Skin, new(0x60, 0x08, 0x28), .66f));
        brush.Fill("M183 215.5Q199 219.5 217 214Q211 227 200 227Q189 226 183 215.5Z", Mix(Skin, new(0xC0, 0x30, 0x50), .5f));
    }

    public void Smirk(PortraitBrush brush)
    {
        using var turned = Turned(brush);
        brush.Fill("M177 215Q191 208 199 209Q203 210 207 208Q217 206 230 200Q220 214 205 216Q190 218 177 215Z", Mix(Skin, new(0x70, 0x00, 0x2C), .74f));
        brush.Fill("M184 217.5Q202 219 219 211Q213 226 200 227Q190 226 184 217.5Z", Mix(Skin, new(0xD0, 0x18, 0x48), .62f));
    }

    public void Grin(PortraitBrush brush)
    {
        using var turned = Turned(brush);
        brush.Fill("M168 203Q199 212 230 200Q226 229 201 231Q175 229 168 203Z", new(0x3A, 0x10, 0x20));
        brush.Fill("M173 206Q200 214 226 203.5Q224 212 220 216Q200 222 178 217Q174 212 173 206Z", new(0xF0, 0xEA, 0xF4));
        brush.Line("M190 236Q200 239 210 235", Dark, 2.5f, .6f);
    }

    private void DrawLight(PortraitBrush brush)
    {
        const string
            nearCheek = "M80 40L144 52Q130 92 137 126Q131 146 136 160Q143 177 155 187Q149 210 166 234L186 270L80 270Z",
            hollow = "M136 160Q143 177 155 187Q149 210 166 234L180 256L190 254Q168 228 162 206Q165 194 163 185Q147 176 136 160Z",
            farCheek = "M280 40L226 56Q242 92 239 124L242 150Q240 176 226 204Q224 228 204 262L280 270Z",
            sockets = "M138 134Q164 122 188 136Q192 148 186 160Q160 150 136 154ZM202 136Q222 124 246 132L244 152Q222 148 206 158Z";
        brush.Fill(nearCheek, Mix(Dark, brush.Left, .5f));
        brush.Fill(hollow, Dark, .36f);
        brush.Fill(farCheek, Mix(Dark, brush.Right, .72f));
        brush.Fill(sockets, Dark, .45f);
    }

    private void DrawNose(PortraitBrush brush)
    {
        const string
            side = "M193 134Q197 164 209 182Q211 192 199 195Q186 195 183 188Q190 180 188 164Q188 148 193 134Z",
            ridge = "M199 146Q206 168 213 182Q214 190 208 193Q209 186 205 178Q199 164 199 146Z",
            nostril = "M187 191Q193 186 201 191Q195 196 187 191Z";
        using var place = brush.Moved(198 * (1 - NoseSize.Width), 192 * (1 - NoseSize.Height), NoseSize.Width, NoseSize.Height);
        brush.Fill(side, Dark, .55f);
        brush.Fill(ridge, brush.Right, .8f);
        brush.Fill(nostril, Dark);
    }

    private void DrawEye(PortraitBrush brush, float gaze)
    {
        brush.Fill(Crease, Dark, .7f);
        using (brush.Moved(0, 4 * (1 - Open), 1, Open))
        {
            using (brush.Inside(Eye))
            using (brush.Moved(0, 0, 1, 1 / Open))
            {
                brush.Fill("M-30 -20h60v40h-60z", new(0xD6, 0xCE, 0xE2));
                brush.Fill("M-30 -20h60v16Q0 -6 -30 0z", Dark, .5f); // the lid's shadow
                brush.Dots([new(2.8f + gaze, -1)], 7.8f, Iris);
                brush.Dots([new(2.8f + gaze, -1)], 3.8f, Black);
            }
            brush.Fill(Lash, Black);
        }
        brush.Dots([new(.5f + gaze, -2.5f)], 2, SKColors.White);
    }
}
