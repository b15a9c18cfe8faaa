using System.Globalization;
using QVX.Presentation.Models;
using Vantra;

namespace QVX.Presentation;

/// <summary>Creates rims that fit any car: "Rims/mesh_8" has eight spokes in a mesh pattern. Their width and radius are 1.</summary>
internal static class RimTemplates
{
    private static readonly string[] Styles = ["mesh", "classic", "dish", "five", "split", "y", "aero", "turbine"];

    [AddressFamily("Rims/")]
    private static SceneObject? Make(string address)
    {
        if (address["Rims/".Length..].Split('_') is not [var style, var count] || !Styles.Contains(style) ||
            !int.TryParse(count, NumberStyles.None, CultureInfo.InvariantCulture, out var arms) || arms is < 3 or > 24)
            return null;

        const float width = .245f, radius = .24f;
        var plan = new RimPlan { Style = style, N = arms, Width = style is "aero" or "dish" ? .06f : Math.Clamp(.42f / arms, .03f, .085f), Concave = .035f };
        var mesh = RimModeler.Build(plan, width, radius, plan.Concave).ToMesh(address, new(width, radius, radius));
        return new(address["Rims/".Length..])
        {
            new MeshRenderer { Mesh = mesh, Material = new("Q2Z/Cars/CarPart") { Name = "rim", Color = Color.Parse("#B4B8BE") } },
        };
    }
}
