namespace QVX.BackEnd;

/// <summary>Something that players have in common, in a file of its own. Its lock is held for work in memory and for that file only.</summary>
internal class SharedFile<T> where T : class, IStoredFile, new()
{
    /// <summary>What changes often, or can be made anew, need not be saved at once.</summary>
    private static readonly TimeSpan MayWait = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();
    private readonly StateArchive _archive;
    private readonly string _name;
    private readonly Action<T> _prepare;
    private T _state;
    private DateTime? _unsavedSince;

    /// <param name="prepare">What was read, before anybody sees it.</param>
    public SharedFile(StateArchive archive, string name, Action<T> prepare)
    {
        (_archive, _name, _prepare) = (archive, name, prepare);
        _state = Load();
    }

    /// <summary>Looks at it. What is returned must not be part of it.</summary>
    public TResult Read<TResult>(Func<T, TResult> read)
    {
        lock (_lock) return read(_state);
    }

    /// <summary>Changes it and saves it. A refusal comes before any change; after another error nothing has happened.</summary>
    public TResult Change<TResult>(Func<T, TResult> change)
    {
        lock (_lock)
        {
            try
            {
                var result = change(_state);
                Save();
                return result;
            }
            catch (Exception e) when (e is not RefusedException)
            {
                var broken = _state;
                _state = Load();
                Keep(broken, _state);
                throw;
            }
        }
    }

    /// <summary>A change that a crash may take back.</summary>
    public TResult ChangeSoon<TResult>(DateTime now, Func<T, TResult> change)
    {
        lock (_lock)
        {
            var result = change(_state);
            _unsavedSince ??= now;
            return result;
        }
    }

    /// <inheritdoc cref="ChangeSoon{TResult}"/>
    public void ChangeSoon(DateTime now, Action<T> change) => ChangeSoon(now, state =>
    {
        change(state);
        return true;
    });

    /// <summary>Now and then.</summary>
    public void Beat(DateTime now)
    {
        lock (_lock)
            if (now - _unsavedSince > MayWait)
                Save();
    }

    public void Flush()
    {
        lock (_lock)
            if (_unsavedSince is not null)
                Save();
    }

    /// <summary>What an error has not touched, and the file does not have yet.</summary>
    protected virtual void Keep(T broken, T loaded) { }

    private T Load()
    {
        var state = _archive.Load<T>(_name) ?? new T();
        _prepare(state);
        return state;
    }

    private void Save()
    {
        _archive.Save(_name, _state);
        _unsavedSince = null;
    }
}
