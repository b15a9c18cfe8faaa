namespace QVX.BackEnd;

/// <summary>Something that players have in common, in a file of its own. Its lock is held for work in memory and for that file only.</summary>
internal class SharedFile<T> where T : class, IStoredFile, new()
{
    /// <summary>What changes often, or can be made anew, need not be saved at once.</summary>
    private static readonly TimeSpan MayWait = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();

    /// <summary>Taken before the other one, so that no older copy is written after a newer one.</summary>
    private readonly Lock _writing = new();

    private readonly StateArchive _archive;
    private readonly string _name;
    private T _state;
    private DateTime? _unsavedSince;

    /// <param name="prepare">What was read, before anybody sees it.</param>
    public SharedFile(StateArchive archive, string name, Action<T> prepare)
    {
        (_archive, _name, _state) = (archive, name, archive.Load<T>(name) ?? new T());
        prepare(_state);
    }

    /// <summary>Looks at it. What is returned must not be part of it.</summary>
    public TResult Read<TResult>(Func<T, TResult> read)
    {
        lock (_lock) return read(_state);
    }

    /// <summary>Changes it and saves it. A refusal comes before any change; after another error nothing has happened.</summary>
    public TResult Change<TResult>(Func<T, TResult> change)
    {
        lock (_writing)
            lock (_lock)
            {
                var before = Copy(_state);
                try
                {
                    var result = change(_state);
                    Save();
                    return result;
                }
                catch (Exception e) when (e is not RefusedException)
                {
                    _state = before;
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

    /// <summary>Now and then. Nobody waits while a large file is written.</summary>
    public void Beat(DateTime now)
    {
        lock (_writing)
        {
            T copy;
            lock (_lock)
            {
                if (!(now - _unsavedSince > MayWait)) return;
                copy = Copy(_state);
                _unsavedSince = null;
            }
            try
            {
                _archive.Save(_name, copy);
            }
            catch
            {
                lock (_lock) _unsavedSince ??= now;
                throw;
            }
        }
    }

    public void Flush()
    {
        lock (_writing)
            lock (_lock)
                if (_unsavedSince is not null)
                    Save();
    }

    /// <summary>Shares nothing that is ever changed.</summary>
    protected virtual T Copy(T state) => Copies.Of(state);

    private void Save()
    {
        _archive.Save(_name, _state);
        _unsavedSince = null;
    }
}
