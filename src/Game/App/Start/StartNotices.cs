using QVX.BackEnd;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>What a player should know of his files before he goes on: else he would take himself for a new one. Told once.</summary>
internal sealed class StartNotices
{
    private readonly List<string> _texts = [];
    private bool _wereTold;

    private static StartNotices Own => GameLoop.Current.Part<StartNotices>();

    /// <summary>Before the game has a player.</summary>
    public static void Add(string key, params ReadOnlySpan<object?> arguments) => Own._texts.Add(Locales.Localize(key, arguments));

    /// <summary>Completes when he has read it.</summary>
    public static async Task Tell()
    {
        if (Own._wereTold) return;
        Own._wereTold = true;
        foreach (var notice in Preload.Notices) Add(KeyOf(notice), notice.File);
        if (OpenDuel.WasLost()) Add("lbl_notice_duel");
        if (Own._texts is not { Count: > 0 } texts) return;
        var read = MsgPopup.Screen.AwaitClose();
        await MsgPopup.Open("lbl_notice_title", string.Join("\n\n", texts));
        await read;
    }

    internal static string KeyOf(Notice notice) => notice switch
    {
        { Kind: NoticeKind.Newer } => "lbl_notice_newer",
        { UsedFile: null } => "lbl_notice_lost",
        _ => "lbl_notice_damaged",
    };
}
