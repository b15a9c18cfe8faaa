using System.Numerics;
using Vantra;
using static QVX.Render.Build;
using static QVX.Render.StripPlan;

namespace QVX.Render;

/// <summary>
/// The drag strip in the city, by default at night after rain. All of it is generated, and each kind of object is one instanced draw
/// call. The scene that uses it adds cars, cameras and the post-processing chain.
/// </summary>
public sealed class StripWorld
{
    private static readonly Color Dark = new(.012f, .012f, .016f), Concrete = new(.045f, .045f, .05f), Rail = new(.16f, .16f, .17f);
    private static readonly Color EmptySeat = new(.012f, .012f, .012f), PhoneLight = new(4.5f, 4.75f, 5);

    /// <summary>Darker than it looks: in full white, the panel behind the letters would be as bright as they are.</summary>
    private static readonly Color SignWhite = new(.3f, .34f, .45f);
    private static readonly CrowdColorSettings Clothes = new(
        new(.05f, .05f, .07f), new(.06f, .05f, .05f), new(.12f, .04f, .05f), new(.045f, .065f, .11f), new(.06f, .08f, .075f), new(.16f, .14f, .11f));

    private static readonly float[] Sides = [1, -1];

    /// <summary>Height factor of the houses on the left, which leave room for the evening sun.</summary>
    private const float LowerSide = .72f;

    /// <summary>Width of a wall's window cells for walls without windows: so wide that no window is visible.</summary>
    private const float Windowless = 1000;

    /// <summary>Heights of a storey, and of the parapet above the last one. Houses have whole storeys, so that no window is cut off.</summary>
    private const float Storey = 3.3f, Parapet = 1.1f;

    private readonly float _finish, _end;

    private StripWorld(float finish, float runOut) => (_finish, _end) = (finish, MathF.Max(End, finish + runOut));

    /// <summary>
    /// Generates the slowest textures in the background. Otherwise the first strip does it when it is created, which takes 0.2 seconds.
    /// </summary>
    public static void Prepare()
    {
        Task.Run(static () => NoiseTexture.Shared);
        Task.Run(static () => SignAtlas.Texture);
        Task.Run(static () => SpectatorAtlas.Texture);
    }

    /// <param name="finish">Position of the finish line.</param>
    /// <param name="runOut">Metres of road behind the finish line.</param>
    public static SceneObject Create(float finish = Finish, float runOut = RunOut, TimeOfDay hour = TimeOfDay.Night, bool isDry = false) =>
        new StripWorld(finish, runOut).Create(hour, isDry);

    private SceneObject Create(TimeOfDay hour, bool isDry)
    {
        Graphics.Globals.Set("_Masts", Masts);
        Graphics.Globals.Set("_Finish", _finish);
        Graphics.Globals.Set("_Noise", NoiseTexture.Shared);
        return new("strip")
        {
            new LocationShaderSettings { Hour = hour, IsDay = hour != TimeOfDay.Night, Dryness = isDry ? 1 : 0 },
            LocationLights.Create(hour),
            Road(),
            Streaks(),
            Row("sky", Shapes.Panel, new("World/Sky"), new Instance(default)),
            Boxes("ground", [.. Ground(), .. Gantries(), .. Stands()]),
            Row("walls", Shapes.Box, new("World/Wall"), Walls()),
            Crowd(Sides[0]),
            Crowd(Sides[1]),
            Row("houses", Shapes.Box, new("World/Building"), Houses()),
            Row("signs", Shapes.Panel, new("World/Sign") { MainTexture = SignAtlas.Texture }, Signs()),
            Tubes("tubes", [.. Rails(), .. RoofTubes(), .. GantryTubes(), .. Beacons(), .. FenceLamps(), .. MastTubes()]),
            LightTree.Create(),
            Boxes("mast lamps", MastLamps()),
            Row("posts", Shapes.Strip, new("World/Post"), [.. MastPosts(), .. SignPosts(), .. Fence()]),
        };
    }

    private SceneObject Road()
    {
        var (middle, half) = ((Begin + _end) / 2, (_end - Begin) / 2);
        var streaks = new StreakyLightsRenderer { StreaksAtlas = StreakAtlas.Shared, DistanceFadeBegin = 250, DistanceFadeEnd = 500 };
        var road = new SceneObject("road")
        {
            new MeshRenderer { Mesh = Shapes.Floor, Material = new("World/Road") },
            streaks,
            new PlanarReflection { OffsetY = 0, FineSurface = Shapes.FineFloor, StreakyLightsRenderer = streaks },
            InvisibleRoad(),
        };
        road.Transform.LocalPosition = new(middle, 0, 0);
        road.Transform.LocalScale = new(half, 1, Wall);
        return road;
    }

    /// <summary>Streaks of lamps on the wet road: masts, signs and gantries.</summary>
    private SceneObject Streaks()
    {
        var mast = new StreakyLightAsset { Width = .6f, HeightUp = 12, HeightDown = 2, Color = MastWhite * .8f };
        var gantry = new StreakyLightAsset { Width = 1.2f, HeightUp = 8, HeightDown = 1.5f, Color = new(.19f, .25f, .02f) };
        var streaks = new SceneObject("streaks");
        foreach (var side in Sides)
            foreach (var x in Along(MastPeriod, FirstMast)) Put(new(x, MastHeight, side * MastLamp), mast);
        foreach (var x in (float[])[-24, _finish])
            for (var i = -2; i <= 2; i++) Put(new(x, 6.4f, i * 3.8f), gantry);
        foreach (var sign in Signs())
        {
            if (sign.B.Z == SignAtlas.Finish) continue;
            var asset = new StreakyLightAsset { Width = 1.3f, HeightUp = 6, HeightDown = 1.2f, Color = new Color(sign.C.X, sign.C.Y, sign.C.Z) * .16f, AttenuateByDirection = true };
            var right = new Vector3(MathF.Cos(sign.A.W), 0, -MathF.Sin(sign.A.W));
            for (var i = -1; i <= 1; i++) Put(sign.A.AsVector3() + right * (i * 2.4f), asset, Vector3.Cross(Vector3.UnitY, right));
        }
        return streaks;

        void Put(Vector3 place, StreakyLightAsset asset, Vector3? facing = null)
        {
            var lamp = new SceneObject("lamp") { new StreakyLightImpostor { Asset = asset } };
            lamp.Transform.SetPose(place, Rotation.Look(facing ?? -Vector3.UnitX));
            streaks.Add(lamp);
        }
    }

    private IEnumerable<Instance> Ground()
    {
        var middle = (Begin + _end) / 2;
        var length = (_end - Begin) / 2 + 150;
        foreach (var side in Sides)
            yield return Box(new(middle, -.3f, side * (Wall + .3f + 80)), new(length, .3f, 80), Dark);
        yield return Box(new(_end + 130, -.3f, 0), new(130, .29f, 60), Dark);
        yield return Box(new(Begin - 110, -.3f, 0), new(110, .29f, 60), Dark);
    }

    private IEnumerable<Instance> Walls() => Sides.Select(side =>
        Box(new((Begin + _end) / 2, .5f, side * (Wall + .175f)), new((_end - Begin) / 2, .5f, .175f), Concrete));

    private IEnumerable<Instance> Rails() =>
        from side in Sides
        from x in Along(RailPeriod)
        let z = side * (Wall - .03f)
        select Tube(new(x - RailLength / 2, 1, z), new(x + RailLength / 2, 1, z), .05f, side > 0 ? Cyan : Pink, 5, halo: 1);

    private IEnumerable<Instance> Fence() =>
        from side in Sides
        from x in Along(5.75f)
        select Post(new(x, 1, side * 8.45f), new(x, 2.5f, side * 8.45f), .03f, Steel);

    /// <summary>One lamp on each fence post.</summary>
    private IEnumerable<Instance> FenceLamps() =>
        from side in Sides
        from x in Along(5.75f)
        select Tube(new(x - .15f, 2.55f, side * 8.45f), new(x + .15f, 2.55f, side * 8.45f), .05f, new(1, .55f, .22f), 10, halo: .7f, isSmall: true);

    private IEnumerable<Instance> MastPosts() =>
        from side in Sides
        from x in Along(MastPeriod, FirstMast)
        from post in (Instance[])
        [
            Post(new(x, 0, side * 15.5f), new(x, MastHeight, side * 15.5f), .11f, Steel),
            Post(new(x, MastHeight, side * 15.5f), new(x, MastHeight, side * (MastLamp - .9f)), .06f, Steel),
        ]
        select post;

    private IEnumerable<Instance> MastTubes() =>
        from side in Sides
        from x in Along(MastPeriod, FirstMast)
        select Tube(new(x, 2.4f, side * 15.3f), new(x, 8.6f, side * 15.3f), .04f, side > 0 ? Cyan : Pink, 4);

    /// <summary>Their faces are tilted to the driver.</summary>
    private IEnumerable<Instance> MastLamps() =>
        from side in Sides
        from x in Along(MastPeriod, FirstMast)
        select Box(new(x, MastHeight - .12f, side * MastLamp), new(.05f, .12f, .9f), MastWhite, glow: 14,
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -.6f));

    private IEnumerable<Instance> Signs()
    {
        Color[] colors = [new(.35f, .22f, 1), new(1, .48f, .03f), new(.05f, .65f, .85f), new(1, .04f, .28f), SignWhite, new(.9f, .06f, .04f), new(.62f, .9f, .05f)];
        var number = 0;
        foreach (var x in Along(MastPeriod, FirstMast + MastPeriod / 2))
            foreach (var side in Sides)
            {
                var row = number++ % colors.Length;
                // Turned 35° from square across the road towards its middle.
                var turn = Maths.ToRadians(90 - side * 35);
                yield return Sign(new(x, 4.1f, side * 12.2f), turn, new(3.7f, .525f), row, colors[row]);
            }
        yield return Sign(new(_finish - .36f, 7.2f, 0), Maths.ToRadians(90), new(4.6f, .65f), SignAtlas.Finish, SignWhite);
    }

    /// <summary>Two legs under each sign beside the road.</summary>
    private IEnumerable<Instance> SignPosts() =>
        from sign in Signs()
        where sign.B.Z != SignAtlas.Finish
        let right = new Vector3(MathF.Cos(sign.A.W), 0, -MathF.Sin(sign.A.W))
        from leg in (float[])[-2.6f, 2.6f]
        let top = sign.A.AsVector3() + right * leg - Vector3.UnitY * sign.B.Y
        select Post(top with { Y = 0 }, top, .08f, Steel);

    private static Instance Sign(Vector3 center, float turn, Vector2 halfSize, int row, Color color) =>
        new(new(center, turn), new(halfSize, row, 0), new(color.R, color.G, color.B, 1));

    /// <summary>Two legs and a truss across the road.</summary>
    private IEnumerable<Instance> Gantries()
    {
        const int struts = 14;
        const float width = 20.6f, low = 6.5f, high = 7.9f, step = width / struts;
        var lean = MathF.Atan2(step, high - low);
        foreach (var x in (float[])[-24, _finish])
        {
            foreach (var side in Sides) yield return Box(new(x, 4, side * 10), new(.3f, 4, .3f), Steel);
            foreach (var face in (float[])[x - .25f, x + .25f])
            {
                foreach (var y in (float[])[low, high]) yield return Box(new(face, y, 0), new(.08f, .08f, width / 2), Steel);
                for (var i = 0; i < struts; i++)
                    yield return Box(new(face, (low + high) / 2, (i + .5f) * step - width / 2), new(.045f, (high - low) / 2 / MathF.Cos(lean), .045f), Steel,
                        turn: Quaternion.CreateFromAxisAngle(Vector3.UnitX, i % 2 == 0 ? lean : -lean));
            }
        }
    }

    /// <summary>Tubes along each truss, and on both legs of the finish gantry.</summary>
    private IEnumerable<Instance> GantryTubes()
    {
        Color lime = new(.75f, 1, .08f);
        foreach (var x in (float[])[-24, _finish]) yield return Tube(new(x - .33f, 6.42f, -9.6f), new(x - .33f, 6.42f, 9.6f), .05f, lime, 3.5f);
        foreach (var side in Sides) yield return Tube(new(_finish, .2f, side * 9.66f), new(_finish, 6.2f, side * 9.66f), .05f, lime, 3.5f);
    }

    private IEnumerable<Instance> Stands()
    {
        var tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan2(1.4f, 12));
        foreach (var (x, side) in StandPlaces())
        {
            yield return Box(new(x, 1, side * 17.3f), new(StandLength / 2, 1, .1f), Concrete);
            foreach (var y in (float[])[2.2f, 2.5f]) yield return Box(new(x, y, side * 15.9f), new(StandLength / 2, .035f, .035f), Rail);
            yield return Box(new(x, 10.1f, side * 22.6f), new(StandLength / 2, .14f, 6.1f), Steel,
                turn: side > 0 ? tilt : Quaternion.Conjugate(tilt));
            foreach (var end in (float[])[-1, 0, 1])
                yield return Box(new(x + end * (StandLength / 2 - .5f), 4.9f, side * 28.4f), new(.2f, 5.6f, .2f), Steel);
        }
    }

    /// <summary>Creates the crowd on one side of the strip. Each side holds its lights up with its own timing.</summary>
    private SceneObject Crowd(float side)
    {
        var people = StandPlaces().Where(place => place.Side == side).Select(place =>
            new Instance(new(place.X, 1.7f, side * 17.2f, StandLength / 2), new(6.2f, side * 11, 0, 0)));
        Material close = new("World/Crowd") { MainTexture = SpectatorAtlas.Texture }, blurred = new("World/Crowd");
        close.SetKeyword("CLOSE", true);
        SceneObject crowd = Row("crowd", Shapes.Strip, close, people), far = Row("blurred", Shapes.Strip, blurred, people);
        foreach (var part in (SceneObject[])[crowd, far]) part.Add(new SetInstancedValue { CrowdColorSettings = Clothes, LightColor = PhoneLight, ShadowColor = EmptySeat });
        crowd.Add(far);
        return crowd;
    }

    private IEnumerable<Instance> RoofTubes() =>
        from place in StandPlaces()
        from i in Enumerable.Range(0, 4)
        let x = place.X + (i - 1.5f) * 11.4f
        let z = place.Side * 16.45f
        select Tube(new(x - 4.9f, 9.3f, z), new(x + 4.9f, 9.3f, z), .045f, TubeWhite, 4.5f);

    private IEnumerable<(float X, float Side)> StandPlaces() =>
        from side in Sides
        from x in Along(StandPeriod, FirstStand)
        where x < _finish
        select (x, side);

    private IEnumerable<Instance> Houses()
    {
        var random = new Random(7);
        (float Z, float Low, float High)[] rows = [(46, 14, 30), (78, 30, 64), (124, 48, 110)];
        foreach (var side in Sides)
            foreach (var (z, low, high) in rows)
                for (var x = Begin; x < _end + 120;)
                {
                    var width = Between(14, 36);
                    var house = House(new(x + width / 2, side * (z + Between(0, 8))), new(width / 2, Between(9, 15)), Between(low, high) * (side > 0 ? LowerSide : 1));
                    yield return house;
                    var above = OnRoof(house, new(Between(.45f, .8f), Between(.4f, .7f)), Between(2.6f, 9));
                    var isNear = z == rows[0].Z;
                    yield return isNear && IsOld(house) ? Roof(house) : above;
                    if (isNear) yield return Cornice(house);
                    x += width + Between(1, 9);
                }

        // The end of the street, with one tower beside the vanishing point.
        for (var i = 0; i < 26; i++)
            yield return House(new(Between(_end + 180, _end + 240), -200 + i * 16), new(Between(7, 11), Between(7, 12)), Between(26, 86));
        yield return House(new(_end + 190, 14), new(9, 9), 124);

        // Behind the start, low enough for the morning's sun.
        for (var i = 0; i < 22; i++)
            yield return House(new(Between(Begin - 190, Begin - 130), -170 + i * 16), new(Between(7, 11), Between(7, 10)), Between(14, 38));

        float Between(float from, float to) => from + (to - from) * random.NextSingle();

        Instance House(Vector2 place, Vector2 halfSize, float height)
        {
            var line = random.Next(7) == 0 ? 4f : 0;
            height = MathF.Round(height / Storey) * Storey + Parapet;
            return new(new(place.X, height / 2, place.Y, 0), new(halfSize.X, height / 2, halfSize.Y, 0),
                new(Between(3.1f, 4.3f), random.Next(1000), line, random.Next(2) * 2 - 1));
        }

        // The same formula as in the shader: old apartment houses of brick or plaster.
        static bool IsOld(Instance house) => (house.C.Y * .618f + .5f) % 1 < .45f;

        // Either steep with a last row of windows, or rising to a ridge.
        static Instance Roof(Instance house)
        {
            var isSteep = house.C.Y % 2 == 0;
            var height = isSteep ? 3.5f : 4.4f;
            return new(house.A + new Vector4(0, house.B.Y + height / 2, 0, 0), new(house.B.X, height / 2, house.B.Z, isSteep ? 1.2f : MathF.Min(house.B.X, house.B.Z) - .3f),
                house.C with { X = isSteep ? house.C.X : Windowless, Z = 0 });
        }

        static Instance Cornice(Instance house) =>
            new(house.A + new Vector4(0, house.B.Y - .3f, 0, 0), new(house.B.X + .5f, .35f, house.B.Z + .5f, 0), house.C with { Z = 0 });

        // Low structures hold machines and have no windows; high ones are set-back floors.
        Instance OnRoof(Instance house, Vector2 share, float height)
        {
            var (aside, away) = (house.B.X * (1 - share.X), house.B.Z * (1 - share.Y));
            return new(house.A + new Vector4(Between(-aside, aside), house.B.Y + height / 2, Between(-away, away), 0), new(house.B.X * share.X, height / 2, house.B.Z * share.Y, 0),
                house.C with { X = height < 5 ? Windowless : house.C.X, Z = 0 });
        }
    }

    /// <summary>Red warning lights for aircraft on the highest houses.</summary>
    private IEnumerable<Instance> Beacons() =>
        from house in Houses()
        let top = house.A.AsVector3() + Vector3.UnitY * house.B.Y
        where top.Y > 80
        select Tube(top + Vector3.UnitY * 2, top + Vector3.UnitY * 2.5f, .22f, new(1, .03f, .02f), 5);

    /// <summary>Returns all x along the whole strip that are a whole number of periods away from <paramref name="phase"/>.</summary>
    private IEnumerable<float> Along(float period, float phase = 0) => StripPlan.Along(period, phase, _end);
}
