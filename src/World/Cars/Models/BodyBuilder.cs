using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>A car's body under construction: the remaining skin, and the meshes that were cut from it or added to it.</summary>
internal sealed class BodyBuilder
{
    /// <summary>Meshes of the right half, which are mirrored at the end, and meshes that are already complete.</summary>
    private readonly PartModel[] _halves = NewParts(), _wholes = NewParts();

    public BodyBuilder(Blueprint car, BodyForm form, Skin skin)
    {
        Car = car;
        Form = form;
        Skin = skin.Copy();
        View = new(form, Skin);
        Map = new(form, Skin);
        _cutter = new(Skin, View);
    }

    private readonly SkinCutter _cutter;

    public Blueprint Car { get; }
    public BodyForm Form { get; }
    public Skin Skin { get; }
    public SkinView View { get; }
    public PaintMap Map { get; }
    public List<Locator> ShellLocators => _halves[(int)BodyPart.Shell].Locators;

    public ModelMesh Half(BodyPart part, Finish finish) => _halves[(int)part][CoatOf(finish)];
    public ModelMesh Whole(BodyPart part, Finish finish) => _wholes[(int)part][CoatOf(finish)];
    public List<Locator> Locators(BodyPart part) => _halves[(int)part].Locators;
    public List<LampLine> Lamps(BodyPart part) => _halves[(int)part].Lamps;

    public Patch Cut(View view, Outline outline, Predicate<SkinFace>? takes = null) => _cutter.Cut(view, outline, takes);

    /// <summary>Cuts a piece out and puts it back in another finish.</summary>
    public Patch Recolour(View view, Outline outline, Finish finish, Predicate<SkinFace> takes)
    {
        var patch = _cutter.Cut(view, outline, takes);
        foreach (var face in patch.Faces) Skin.Faces.Add(face with { Finish = finish });
        return patch;
    }

    /// <summary>Adds faces of the skin to the meshes, either in place or moved by <paramref name="place"/>.</summary>
    public void AddFaces(IEnumerable<SkinFace> faces, Finish? finish = null, BodyPart? part = null,
        Func<SkinPoint, Vector3>? place = null)
    {
        var known = new Dictionary<long, int>(faces.TryGetNonEnumeratedCount(out var count) ? count : 0);
        foreach (var face in faces)
        {
            var look = finish ?? face.Finish;
            var owner = part ?? face.Part;
            var mesh = Half(owner, look);
            mesh.AddTriangle(Point(face.A), Point(face.B), Point(face.C));

            int Point(int index)
            {
                // A point needs a separate vertex for every chart, finish and part.
                var key = (((long)index << 8 | (byte)look) << 8 | (byte)owner) << 2 | (byte)face.Chart;
                if (known.TryGetValue(key, out var vertex)) return vertex;
                var point = Skin.Points[index];
                vertex = mesh.Add(place?.Invoke(point) ?? point.Position, point.Normal, look,
                    Map.Place(face.Chart, point.Position));
                return known[key] = vertex;
            }
        }
    }

    /// <summary>Adds the rest of the skin, mirrors the right half, and returns the model. Nothing can be added afterwards.</summary>
    public CarModel Finish()
    {
        AddFaces(Skin.Faces);
        for (var part = 0; part < _halves.Length; part++)
            foreach (var coat in Enum.GetValues<MaterialSlot>())
            {
                _halves[part][coat].Mirror();
                _halves[part][coat].Append(_wholes[part][coat]);
            }
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var point in Skin.Points)
        {
            min = Vector3.Min(min, point.Position with { X = -point.Position.X });
            max = Vector3.Max(max, point.Position);
        }
        return new(_halves) { Min = min, Max = max, HoodFx = new(0, (float)Form.Hood(Car.FrontAxle), Car.FrontAxle) };
    }

    private static MaterialSlot CoatOf(Finish finish) => finish switch
    {
        Models.Finish.Paint or Models.Finish.Gap => MaterialSlot.Paint,
        Models.Finish.Glass or Models.Finish.ClearGlass or Models.Finish.RedGlass => MaterialSlot.Glass,
        _ => MaterialSlot.Trim,
    };

    private static PartModel[] NewParts() =>
        [.. Enumerable.Range(0, (int)BodyPart.RearWheels + 1).Select(_ => new PartModel())];
}
