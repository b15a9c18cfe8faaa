using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The same panel in all nine languages: shapes of letters, line breaks, buttons that must hold longer words.</summary>
internal static class LanguagesPage
{
    private const float Width = 572, Height = 304;

    private static readonly (string Code, string Title, string Text, string Action, string Second)[] Texts =
    [
        ("en", "Finish it now?", "The Brannock Thresher leaves the workshop in <b>12:40</b>. You can have it back on the strip right away.", "Finish", "Wait"),
        ("es", "¿Terminarlo ya?", "El Brannock Thresher sale del taller en <b>12:40</b>. Puedes tenerlo de vuelta en la pista ahora mismo.", "Terminar", "Esperar"),
        ("zh", "立即完成？", "Brannock Thresher 将在 <b>12:40</b> 后离开车间。您也可以让它马上回到赛道上，继续今晚的比赛。", "完成", "等待"),
        ("ko", "지금 완료할까요?", "Brannock Thresher는 <b>12:40</b> 후에 정비소에서 나옵니다. 지금 바로 트랙으로 돌려보낼 수 있습니다.", "완료", "기다리기"),
        ("ja", "今すぐ完了しますか？", "Brannock Thresherは<b>12:40</b>後に工場を出ます。今すぐストリップに戻すこともできます。", "完了する", "待つ"),
        ("de", "Jetzt fertigstellen?", "Der Brannock Thresher verlässt die Werkstatt in <b>12:40</b>. Du kannst ihn sofort zurück auf den Strip holen.", "Fertigstellen", "Abwarten"),
        ("pt-BR", "Terminar agora?", "O Brannock Thresher sai da oficina em <b>12:40</b>. Você pode tê-lo de volta na pista imediatamente.", "Terminar", "Aguardar"),
        ("it", "Finire subito?", "La Brannock Thresher esce dall'officina tra <b>12:40</b>. Puoi riaverla subito sulla pista.", "Completare", "Aspettare"),
        ("fr", "Terminer tout de suite ?", "La Brannock Thresher sort de l'atelier dans <b>12:40</b>. Vous pouvez la retrouver sur la piste dès maintenant.", "Terminer", "Patienter"),
    ];

    [Address("Gallery/Languages")]
    private static SceneObject[] Build()
    {
        var panels = new List<SceneObject>();
        for (var i = 0; i < Texts.Length; i++)
            panels.Add(Panel(64 + i % 3 * (Width + 38), 64 + i / 3 * (Height + 20), Locales.All[i], Texts[i].Title, Texts[i].Text, Texts[i].Action, Texts[i].Second));
        return Page("languages", [.. panels]);
    }

    private static SceneObject Panel(float x, float y, Locale locale, string title, string text, string action, string second) => new(locale.Code)
    {
        Place.At(x, y, Width, Height),
        new Panel(),
        new SceneObject("language") { Place.At(28, 20, 300, 24), new Label { Text = locale.NativeName, Role = Style.Caption, Color = Style.SecondText } },
        new SceneObject("title") { Place.At(28, 46, Width - 56, 56), new Label { Text = title, Role = Style.Title } },
        new SceneObject("text") { Place.At(28, 106, Width - 56, 102), new Label { Text = text, Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft } },
        new SceneObject("second") { Place.At(35, 216, 246, 64), new Button { Text = second } },
        new SceneObject("action") { Place.At(291, 216, 246, 64), new Button { Text = action, Role = Style.Primary } },
    };
}
