using SkiaSharp;
using static QVX.UI.PortraitBrush;

namespace QVX.UI;

/// <summary>Portraits of the game's characters, head and shoulders, on a 360×400 canvas. Each has a distinct build, expression and colour.</summary>
internal static class Characters
{
    private const string
        Neck = "M140 200L136 300Q184 336 232 300L226 200Z",
        Shirt = "M124 284Q184 352 246 284L246 380L124 380Z",
        Torso = "M134 276C100 290 58 296 42 322C26 346 18 374 14 400L346 400C342 374 336 346 320 322C302 296 264 290 232 276L184 346Z";

    private static readonly SKColor Ink = new(0x1B, 0x16, 0x2A), White = new(0xD8, 0xDE, 0xEA), Lime = new(0xC6, 0xFF, 0x3D), Gold = new(0xF2, 0xB8, 0x4A);

    private static readonly Dictionary<string, Action<PortraitBrush>> People = new()
    {
        ["CharacterLo"] = Lo, ["CharacterMara"] = Mara, ["CharacterDJKite"] = Kite,
        ["CharacterLittleRemo"] = LittleRemo, ["CharacterBigRemo"] = BigRemo, ["CharacterSol"] = Sol,
    };

    public static bool Has(string name) => People.ContainsKey(name);

    public static void Draw(SKCanvas canvas, string name)
    {
        using var brush = new PortraitBrush(canvas);
        People[name](brush);
        brush.FadeOut(new(0, 330, 360, 400));
    }

    /// <summary>Calm; stays at the start line with newcomers.</summary>
    private static void Lo(PortraitBrush brush)
    {
        const string
            hair = "M184 24C246 22 276 66 274 128C273 170 272 204 266 240L236 256L126 258L90 242C84 200 82 166 86 122C90 66 126 26 184 24Z",
            fringe = "M208 42C176 84 142 104 126 118C117 150 116 196 126 256L97 242C89 206 88 166 92 126C98 72 134 32 184 30C194 30 202 34 208 42Z",
            farLock = "M200 40C228 60 246 92 247 126C250 160 246 196 236 254L261 238C268 200 270 160 266 122C260 76 236 38 200 40Z";
        SKColor skin = new(0xDE, 0xA2, 0x7E);
        using (brush.Head(-2)) brush.Body(hair, Ink);
        Throat(brush, skin, Ink);
        brush.Body(Torso, new(0x26, 0x34, 0x56));
        using (brush.Inside(Torso)) brush.Fill("M0 356Q184 372 360 350L360 362Q184 384 0 368Z", Cyan, .5f);
        brush.Body("M134 256L118 292L174 380L186 346L146 292Z", Cyan, 0, 0);
        brush.Body("M234 256L250 292L198 380L184 346L224 292Z", Mix(Cyan, Dusk, .35f), 0, 3);

        using var head = brush.Head(-2);
        var face = new Face(Face.Slim, skin, Ink, "M133 135Q150 118 178 127Q186 130 184 133Q156 126 133 135ZM204 130Q210 124 226 122Q238 123 245 132Q224 126 206 133Q202 133 204 130Z")
        {
            Open = .86f, Fringe = fringe,
        };
        face.Draw(brush);
        face.Smile(brush);
        brush.Fill(fringe, Ink);
        brush.Fill(farLock, Ink);
        brush.Strand(new(104, 128), new(112, 76), new(176, 46), 5, Cyan);
        brush.Strand(new(102, 146), new(98, 190), new(110, 232), 5, Cyan);
        brush.Strand(new(222, 54), new(254, 80), new(258, 140), -5, Pink);
    }

    /// <summary>A confident driver who unsettles her opponents before the start.</summary>
    private static void Mara(PortraitBrush brush)
    {
        const string
            hair = "M190 18C262 14 290 70 276 128C270 156 276 186 290 208L240 240L142 312L92 306L76 220C70 180 74 150 78 116C86 54 130 22 190 18Z",
            fringe = "M232 46C196 96 150 104 130 124C112 160 124 210 112 250C104 300 84 326 46 330C70 304 76 262 74 222C72 180 74 150 80 118C90 60 136 20 192 20C216 20 230 34 232 46Z";
        using var mirrored = brush.Mirrored();
        SKColor skin = new(0xEC, 0xB8, 0x98), red = new(0xB0, 0x34, 0x26), shine = new(0xFF, 0x8A, 0x5A), lapel = new(0x62, 0x1E, 0x4C);
        using (brush.Head(4)) brush.Body(hair, red);
        Throat(brush, skin, Ink);
        brush.Body(Torso, new(0x2A, 0x14, 0x2A));
        brush.Body("M138 262L106 304L130 316L120 328L178 396L186 346L148 298Z", lapel, 0, 0);
        brush.Body("M230 262L266 304L240 316L250 328L192 396L184 346L222 298Z", lapel, 0, 3);

        using var head = brush.Head(4);
        var face = new Face(Face.Slim, skin, new(0x5A, 0x1C, 0x18), "M133 129Q150 120 180 131Q187 135 184 138Q156 128 133 129ZM203 131Q214 112 230 112Q240 113 246 121Q226 117 206 135Q202 136 203 131Z")
        {
            Open = .8f, Gaze = -6.5f, NoseSize = new(.88f, 1), Iris = new(0x2E, 0x8A, 0x6A), Fringe = fringe,
        };
        face.Draw(brush);
        face.Smirk(brush);
        brush.Body(fringe, red, 4, 0, glow: 0);
        brush.Strand(new(98, 124), new(112, 72), new(190, 42), 7, shine);
        brush.Strand(new(92, 150), new(92, 230), new(74, 300), 6, shine);
        brush.Strand(new(106, 160), new(112, 220), new(94, 290), 5, shine);
        brush.Strand(new(240, 56), new(270, 84), new(262, 146), -6, brush.Right);
    }

    /// <summary>Happy for every winner.</summary>
    private static void Kite(PortraitBrush brush)
    {
        const string
            hood = "M100 300C104 254 150 240 184 244C222 240 264 254 268 300L184 350Z",
            jumper = "M122 270C96 284 50 290 32 318C18 346 10 374 8 400L352 400C350 374 344 346 330 318C312 290 270 284 246 270C240 310 210 334 184 336C158 334 128 310 122 270Z";
        SKColor skin = new(0x9A, 0x62, 0x40), green = new(0x1E, 0x3A, 0x30);
        brush.Body(hood, Shade(green, .4f));
        Throat(brush, skin, White);
        brush.Body(jumper, green);
        brush.Line("M158 334L156 366M212 334L214 360", Lime, 4);

        using var head = brush.Head(5, 1.03f);
        var face = new Face(Face.Strong, skin, Ink, "M131 131Q150 113 180 124Q188 128 185 133Q156 123 131 131ZM203 127Q224 112 247 126Q224 121 205 133Q201 132 203 127Z")
        {
            Open = .78f, NoseSize = new(1.25f, 1), Fringe = "M100 60L262 60L260 118C240 106 220 100 184 100C148 100 122 108 102 122Z",
        };
        face.Draw(brush);
        face.Grin(brush);
        brush.Fill("M188 239Q200 242 213 238L210 252Q199 258 189 254Z", Ink, .85f);
        CapAndHeadphones(brush);
    }

    private static void CapAndHeadphones(PortraitBrush brush)
    {
        SKColor cap = new(0x34, 0x4A, 0x5E), metal = new(0x2A, 0x32, 0x3E);
        brush.Body("M103 124C96 56 138 24 184 24C234 24 266 58 259 120C240 108 220 102 184 102C148 102 122 110 103 124Z", cap, 0, 0);
        brush.Body("M101 127C122 110 148 102 184 102C220 102 242 110 261 123L259 102C240 90 220 84 184 84C148 84 122 92 103 104Z", Mix(cap, White, .16f), 3, 3);
        brush.Body("M95 152C84 62 128 10 184 10C244 10 284 62 271 152L259 152C268 76 232 25 184 25C134 25 98 76 108 152Z", metal, 4, 4);
        brush.Body("M86 138Q86 126 98 126L112 127Q122 129 122 139L121 184Q121 194 111 196L98 198Q86 198 86 186Z", metal, 4, 0);
        brush.Body("M246 138Q246 128 254 126L266 126Q274 126 274 136L274 184Q274 194 266 194L254 194Q246 192 246 184Z", metal, 0, 4);
        brush.Fill("M96 142Q96 138 100 138L106 139Q110 139 110 143L110 179Q110 183 106 183L100 184Q96 184 96 180Z", Lime);
    }

    /// <summary>Too young to drive, but knows everything about it.</summary>
    private static void LittleRemo(PortraitBrush brush)
    {
        const string
            neck = "M150 200L148 300Q184 330 220 300L216 200Z",
            jumper = "M138 282C112 294 78 298 62 324C48 348 42 376 40 400L326 400C324 376 318 348 304 324C288 298 256 294 230 282Q220 318 184 322Q148 318 138 282Z",
            cap = "M103 120C98 56 138 22 184 22C234 22 266 58 259 118C240 106 220 100 184 100C148 100 122 108 103 120Z";
        SKColor skin = new(0xEE, 0xB6, 0x90), ginger = new(0xD0, 0x5A, 0x26), yellow = new(0xE8, 0xA4, 0x1C);
        Throat(brush, skin, White, neck, "M142 290Q184 340 226 290L226 340L142 340Z");
        brush.Body(jumper, new(0x3A, 0x46, 0x5E));
        using (brush.Inside(jumper)) brush.Fill("M0 340Q184 356 360 336L360 356Q184 376 0 360Z", yellow, .8f);

        using var head = brush.Head(-5, 1.1f);
        brush.Body("M112 92C84 88 66 100 58 122C78 130 98 128 114 120Z", Shade(yellow, .3f), 3, 0);
        var face = new Face(Face.Round, skin, ginger, "M135 128Q152 110 180 121Q186 125 183 129Q156 120 135 128ZM204 124Q222 108 244 122Q224 118 206 130Q202 129 204 124Z")
        {
            EyeSize = 1.12f, Front = 4, NoseSize = new(.95f, .8f), HasEars = true, Iris = new(0x3A, 0x7E, 0x9A), Fringe = cap,
        };
        face.Draw(brush);
        face.Grin(brush);
        using (face.Turned(brush)) brush.Dots([new(148, 178), new(157, 183), new(167, 178), new(175, 184), new(218, 178), new(227, 183), new(234, 176)], 2, ginger);
        brush.Fill("M106 110Q98 138 112 156L122 132L142 112ZM256 108Q262 134 250 150L242 126L224 108Z", ginger);
        brush.Body(cap, yellow);
        brush.Fill("M156 101Q184 62 214 101Q184 97 156 101Z", ginger);
    }

    /// <summary>Treats everyone whose engine he has fitted as family.</summary>
    private static void BigRemo(PortraitBrush brush)
    {
        const string
            neck = "M126 200L116 300Q184 340 250 300L242 200Z",
            shirt = "M116 264C78 276 26 280 8 314L4 400L356 400L354 314C336 280 290 276 250 264Q232 312 184 316Q136 312 116 264Z",
            overalls = "M74 284L106 278L128 352L240 352L262 278L294 284L286 400L82 400Z";
        SKColor skin = new(0xD8, 0x9A, 0x74), ginger = new(0x9A, 0x46, 0x24);
        Throat(brush, skin, Ink, neck);
        brush.Body(shirt, new(0x3A, 0x40, 0x52));
        brush.Body(overalls, new(0xC8, 0x54, 0x20), 3, 3);

        using var head = brush.Head(0, 1.17f);
        var face = new Face(Face.Strong, skin, ginger, "M129 135Q148 112 182 128Q189 134 185 141Q156 129 129 135ZM203 130Q228 111 250 133Q226 128 205 141Q200 136 203 130Z")
        {
            Open = .74f, Front = 8, NoseSize = new(1.35f, 1.04f), HasEars = true,
        };
        face.Draw(brush);
        brush.Strand(new(156, 96), new(186, 88), new(226, 97), 3, Shade(skin));
        brush.Strand(new(150, 108), new(186, 101), new(232, 109), 3, Shade(skin));
        Beard(brush, face, ginger);
    }

    private static void Beard(PortraitBrush brush, Face face, SKColor color)
    {
        const string
            beard = "M107 150C113 168 118 178 124 189Q142 184 162 200Q180 190 200 198Q220 190 234 198Q246 188 251 150C260 206 250 254 226 280Q200 300 172 288C130 270 102 210 107 150Z",
            head = "M109 150C104 210 130 270 172 288Q200 300 226 280C250 254 260 206 251 150C254 84 228 54 184 54C142 54 106 82 109 150Z";
        brush.Body(beard, color, 0, 0);
        brush.Rim(head, 4, 4);
        using var turned = face.Turned(brush);
        brush.Fill("M160 210Q180 190 200 199Q218 190 238 207Q222 215 200 211Q180 218 160 210Z", Mix(color, Gold, .3f));
        brush.Fill("M184 217Q200 221 217 216Q210 226 200 226Q190 225 184 217Z", new(0xB8, 0x60, 0x58));
        brush.Strand(new(176, 236), new(178, 262), new(190, 280), 6, Gold, .35f);
        brush.Strand(new(200, 234), new(202, 262), new(204, 284), 7, Gold, .35f);
        brush.Strand(new(224, 232), new(226, 256), new(216, 276), 6, Gold, .35f);
    }

    /// <summary>A veteran who has lost many races and takes it calmly.</summary>
    private static void Sol(PortraitBrush brush)
    {
        const string
            curls = "M117 184A21 21 0 0 1 93 162A21 21 0 0 1 79 134A21 21 0 0 1 76 104A21 21 0 0 1 85 75A21 21 0 0 1 104 50A21 21 0 0 1 132 31A21 21 0 0 1 165 21" +
                "A21 21 0 0 1 199 21A21 21 0 0 1 232 31A21 21 0 0 1 260 50A21 21 0 0 1 279 75A21 21 0 0 1 288 104A21 21 0 0 1 285 134A21 21 0 0 1 271 162A21 21 0 0 1 247 184Z",
            outline = "M248 121A12 12 0 0 1 235 101A12 12 0 0 1 217 86A12 12 0 0 1 194 79A12 12 0 0 1 170 79A12 12 0 0 1 147 88A12 12 0 0 1 130 104A12 12 0 0 1 114 125" +
                "C114 146 116 166 121 182C130 212 158 236 185 247Q197 252 206 245C224 230 238 200 243 174C247 158 248 146 248 121Z";
        using var mirrored = brush.Mirrored();
        SKColor skin = new(0x8E, 0x58, 0x3C), silver = new(0xA8, 0xA2, 0xBE);
        using (brush.Head(3)) brush.Body(curls, silver);
        Throat(brush, skin, Ink);
        brush.Body(Torso, new(0x3A, 0x26, 0x62));
        brush.Body("M124 268Q184 330 244 268L262 300Q240 350 184 356Q128 350 108 300Z", new(0x8A, 0x5A, 0xD8), 4, 4);

        using var head = brush.Head(3);
        var face = new Face(outline, skin, silver, "M133 124Q152 110 180 119Q188 123 185 127Q156 118 133 124ZM203 122Q222 110 245 120Q226 116 205 127Q201 126 203 122Z")
        {
            Open = .72f, Gaze = -4, NoseSize = new(1.18f, 1), HasEars = true,
        };
        face.Draw(brush);
        face.Smile(brush);
        brush.Strand(new(166, 198), new(160, 208), new(166, 222), -4, Shade(skin));
        Glasses(brush);
    }

    private static void Glasses(PortraitBrush brush)
    {
        const string lenses = "M136 152a25 25 0 1 0 50 0a25 25 0 1 0 -50 0M202 152a20 25 0 1 0 40 0a20 25 0 1 0 -40 0";
        brush.Fill(lenses, new(0xB9, 0x8C, 0xFF), .24f);
        brush.Line(lenses + "M186 148Q194 142 202 148M136 148L112 143", Gold, 3.2f);
        brush.Line("M103 192a9 9 0 1 0 18 0a9 9 0 1 0 -18 0", Gold, 3);
    }

    private static void Throat(PortraitBrush brush, SKColor skin, SKColor shirt, string neck = Neck, string collar = Shirt)
    {
        brush.Body(neck, Shade(skin, .3f));
        using (brush.Inside(neck)) brush.Fill("M100 200L130 240Q170 284 206 280Q226 268 236 246L260 200Z", Shade(skin, .78f), .85f);
        brush.Fill(collar, shirt);
    }
}
