namespace YKDebugger.CodeBase;

public sealed partial class Index
{
    /// <summary>Whatever was logged is put on the page as text, never as markup.</summary>
    public const string JavaScript = """

        const find = id => document.getElementById(id);
        const view = find('records'), filter = find('text');
        const marks = { message: 'i', warning: '?', error: '!' };
        let held = [];

        const kindOf = record => record.Type.includes('Warning') ? 'warning'
          : /Error|Exception|Assert/.test(record.Type) ? 'error' : 'message';

        function make(tag, className, text, ...children) {
          const element = document.createElement(tag);
          element.className = className;
          if (text) element.textContent = text;
          element.append(...children);
          return element;
        }

        function isShown(record) {
          return document.querySelector(`.filter.${kindOf(record)}`).classList.contains('on')
            && record.Message.toLowerCase().includes(filter.value.toLowerCase());
        }

        function add(records) {
          for (const record of records.filter(isShown)) {
            const kind = kindOf(record);
            const text = make('div', 'text', record.Message);
            if (record.StackTrace) text.append(make('div', 'stack', record.StackTrace));
            view.prepend(make('div', 'record', '',
              make('div', 'head', '', make('span', `badge ${kind}`, marks[kind]), make('span', 'time', record.TimeStamp), make('span', `badge count ${kind}`, record.Count)),
              text));
          }
          while (view.children.length > maxLogRecords) view.lastChild.remove();
        }

        function rebuild() {
          view.replaceChildren();
          add(held);
        }

        function take(records) {
          const known = new Set(held.map(record => record.Id));
          const isShorter = records.length < held.length;
          const added = records.filter(record => !known.has(record.Id));
          held = records;
          if (isShorter) rebuild(); else add(added);
        }

        async function ask(route) {
          const answer = await fetch(route);
          if (!answer.ok) throw new Error(answer.statusText);
          return answer.json();
        }

        async function watch() {
          take(await ask('get-logs'));
          setInterval(() => ask('get-logs').then(take).catch(() => { }), 500);
        }

        async function showCheats() {
          const panels = new Map();
          for (const cheat of await ask('get-cheats')) {
            if (!panels.has(cheat.Category)) {
              panels.set(cheat.Category, make('div', 'options'));
              find('cheats').append(make('div', 'category', '', make('h2', '', cheat.Category), panels.get(cheat.Category)));
            }
            const button = make('button', '', cheat.Name);
            button.onclick = () => fetch('executeCheat/' + encodeURIComponent(cheat.Name), { method: 'POST' }).catch(() => { });
            panels.get(cheat.Category).append(button);
          }
        }

        function save() {
          const lines = held.map(record => `[${record.Type}] [${record.TimeStamp}] ${record.Message}\n${record.StackTrace}\n\n`);
          const link = document.createElement('a');
          link.href = URL.createObjectURL(new Blob([find('title').textContent, '\n\n', ...lines], { type: 'text/plain;charset=utf-8' }));
          link.download = 'log.log';
          link.click();
          URL.revokeObjectURL(link.href);
        }

        for (const button of document.querySelectorAll('.filter')) button.onclick = () => { button.classList.toggle('on'); rebuild(); };
        filter.oninput = rebuild;
        find('save').onclick = save;
        find('clear').onclick = () => { view.replaceChildren(); fetch('clear-logs', { method: 'POST' }).catch(() => { }); };
        find('top').onclick = () => scrollTo({ top: 0, behavior: 'smooth' });
        showCheats().catch(() => { });
        watch().catch(() => { });

        """;
}
