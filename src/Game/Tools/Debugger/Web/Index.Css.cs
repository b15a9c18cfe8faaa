namespace YKDebugger.CodeBase;

public sealed partial class Index
{
    public const string Css = """

        * { box-sizing: border-box; font: inherit; color: inherit; }
        body { margin: 0; padding: 10px; min-width: 850px; background: #0C0C0F; color: #D0D0D4; font: 14px/1.4 system-ui, sans-serif; }
        h1 { margin: 4px 6px 12px; font-size: 20px; }
        h2 { margin: 0 0 10px; font-size: 15px; color: #CBCBCB; }
        button { border: 0; border-radius: 15px; background: #5F5F6D; cursor: pointer; }
        button:hover { filter: brightness(1.2); }
        .columns { display: flex; gap: 10px; align-items: flex-start; }
        .log { width: 70%; background: #28282F; border-radius: 15px; overflow: hidden; }
        .bar { display: flex; gap: 8px; align-items: center; padding: 10px; background: #1E1E25; }
        .bar > #clear, .bar > #save { padding: 4px 16px; }
        .space { flex: 1; }
        .bar input { width: 220px; padding: 4px 12px; border: 1px solid #5F5F6D; border-radius: 15px; background: #19191F; }
        .filter, .badge { min-width: 26px; height: 26px; padding: 0 6px; border: 2px solid; border-radius: 13px; background: none; text-align: center; line-height: 22px; font-weight: 600; }
        .message { color: #D0D0D4; }
        .warning { color: #E97A23; }
        .error { color: #E12424; }
        .filter:not(.on) { color: #5F5F6D; border-color: transparent; }
        .record { margin: 10px; padding: 10px; border-radius: 15px; background: #1E1E25; }
        .head { display: flex; gap: 10px; align-items: center; margin-bottom: 8px; }
        .time, .stack { color: #5F5F6D; }
        .count { margin-left: auto; }
        .text { max-height: 70px; overflow: auto; padding: 8px; border-radius: 8px; background: #19191F; white-space: pre-wrap; overflow-wrap: anywhere; }
        #cheats { width: 30%; }
        .category { margin-bottom: 10px; padding: 12px; border-radius: 15px; background: #28282F; color: #CBCBCB; }
        .options { display: flex; flex-wrap: wrap; gap: 8px; }
        .options button { min-width: 100px; min-height: 30px; padding: 4px 12px; }
        #top { position: fixed; right: 20px; bottom: 20px; width: 44px; height: 44px; border-radius: 22px; font-size: 20px; }

        """;
}
