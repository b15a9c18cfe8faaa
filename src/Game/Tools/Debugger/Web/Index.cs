using System.Globalization;
using System.Net;

namespace YKDebugger.CodeBase;

/// <summary>The debugger's page.</summary>
public sealed partial class Index(ApplicationInfo applicationInfo, YkDebuggerConfig config)
{
    private const string Template = """
        <!DOCTYPE html>
        <html lang="en">
        <head>
          <meta charset="utf-8">
          <title>YK-Debugger</title>
          <link rel="icon" href="data:,">
          <style>{0}</style>
        </head>
        <body>
          <h1 id="title">{1} v{2}</h1>
          <div class="columns">
            <section class="log">
              <div class="bar">
                <button id="clear">clear</button>
                <button id="save">save</button>
                <span class="space"></span>
                <button class="filter on message" data-kind="message" title="messages">i</button>
                <button class="filter on warning" data-kind="warning" title="warnings">?</button>
                <button class="filter on error" data-kind="error" title="errors">!</button>
                <input id="text" placeholder="filter">
              </div>
              <div id="records"></div>
            </section>
            <section id="cheats"></section>
          </div>
          <button id="top" title="to the top">&#8593;</button>
          <script>const maxLogRecords = {3};{4}</script>
        </body>
        </html>
        """;

    public string Html => string.Format(
        CultureInfo.InvariantCulture, Template, Css, WebUtility.HtmlEncode(applicationInfo.ProductName), WebUtility.HtmlEncode(applicationInfo.Version), config.LogLimit, JavaScript);
}
