using QVX.BackEnd;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>What a player should know of his files before he goes on. Told once, over the title page or where he is by then.</summary>
internal sealed class StartNotices
{
    private readonly List<string> _texts = [];
    private bool _wereTold;

    private static StartNotices Own => GameLoop.Current.Part<StartNotices>();

    /// <summary>Before the game has a player.</summary>
    public static void Add(string key, params ReadOnlySpan<object?> arguments) => Own._texts.Add(Locales.Localize(key, arguments));

    public static async Task Tell()
    {
        if (Own._wereTold) return;
        Own._wereTold = true;
        foreach (var notice in Preload.Notices) Add(notice.Kind == NoticeKind.Newer ? "lbl_notice_newer" : "lbl_notice_damaged", notice.File);
        if (OpenDuel.WasLost()) Add("lbl_notice_duel");
        while (Preloader.Exist()) await Frame.Next(); // who is quick has left the title page already
        if (Own._texts is { Count: > 0 } texts) await MsgPopup.Open("lbl_notice_title", string.Join("\n\n", texts));
    }
}
