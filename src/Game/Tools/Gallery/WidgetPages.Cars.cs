using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

internal static partial class WidgetPages
{
    [Address("Gallery/Widgets/Cars")]
    private static SceneObject[] Cars()
    {
        CarDescriptionView full = new(), figures = new(), brief = new();
        UICar head = new();
        return FilledPage.Build("cars", [Aurel, Vixa, Kado], Fill,
            Heading(64, 104, "Car card"), full.Build(Place.At(64, 144, 436, 488)),
            Heading(516, 104, "Without condition"), figures.Build(Place.At(516, 144, 436, 416), CarCardSize.Figures),
            Heading(968, 104, "Short"), brief.Build(Place.At(968, 144, 436, 412), CarCardSize.Short),
            Heading(1420, 104, "Head of a screen about one car"), head.BuildHead(Place.At(1420, 144, 436, 112)),
            Heading(1420, 300, "Current car"), new CurrentCarInfoWidget().Build(Place.At(1420, 340, 436, 168)),
            Heading(1420, 552, "The car before a race"), new DrivenCarPanel().Build(Place.At(1420, 592, 436, 136)));

        Task Fill(DemoPlayer player)
        {
            player.Wear(Aurel, 86);
            full.Repaint(player.Car(Aurel));
            figures.Repaint(player.Car(Vixa));
            brief.Repaint(player.Car(Kado).State.Balance);
            head.Set(player.Car(Aurel));
            return Task.CompletedTask;
        }
    }
}
