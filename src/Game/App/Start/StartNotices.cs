using QVX.BackEnd;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Tells the player once about problems with their files, so that a lost game is not mistaken for a new one.</summary>
internal sealed class StartNotices
{
    private readonly List<string> _texts = [];
    private bool _wereShown;

    private static StartNotices Current => GameLoop.Current.Part<StartNotices>();

    /// <summary>Adds a notice; possible before a player is loaded.</summary>
    public static void Add(string key, params ReadOnlySpan<object?> arguments) => Current._texts.Add(Locales.Localize(key, arguments));

    /// <summary>Shows all notices, and completes when the player has closed them.</summary>
    public static async Task Show()
    {
        if (Current._wereShown) return;
        Current._wereShown = true;
        foreach (var notice in EmbeddedBackEnd.Notices) Add(KeyOf(notice), notice.File);
        if (UnfinishedDuel.WasStakeLost()) Add("lbl_notice_duel");
        if (Current._texts is not { Count: > 0 } texts) return;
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
