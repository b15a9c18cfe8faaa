namespace QVX.BackEnd;

/// <summary>Data that players share, in a file of its own. The lock is held only for work in memory and for saving this file.</summary>
internal class SharedFile<T> where T : class, IStoredFile, new()
{
    /// <summary>How long a change may stay unsaved if such changes are frequent, or their data can be rebuilt.</summary>
    private static readonly TimeSpan SaveDelay = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();

    /// <summary>Taken before <see cref="_lock"/>, so that no older copy is written after a newer one.</summary>
    private readonly Lock _writing = new();

    private readonly StateArchive _archive;
    private readonly string _name;
    private T _state;
    private DateTime? _unsavedSince;

    /// <param name="prepare">Adjusts the loaded data before its first use.</param>
    public SharedFile(StateArchive archive, string name, Action<T> prepare)
    {
        (_archive, _name, _state) = (archive, name, archive.Load<T>(name) ?? new T());
        prepare(_state);
    }

    /// <summary>Reads the data. The result must not be part of it.</summary>
    public TResult Read<TResult>(Func<T, TResult> read)
    {
        lock (_lock) return read(_state);
    }

    /// <summary>Changes the data and saves it. Refusals must be thrown before any modification; after any other error the change is rolled back.</summary>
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

    /// <summary>Changes the data at once, but saves it a few seconds later: a crash may undo the change.</summary>
    public TResult ChangeAndSaveLater<TResult>(DateTime now, Func<T, TResult> change)
    {
        lock (_lock)
        {
            var result = change(_state);
            _unsavedSince ??= now;
            return result;
        }
    }

    /// <inheritdoc cref="ChangeAndSaveLater{TResult}"/>
    public void ChangeAndSaveLater(DateTime now, Action<T> change) => ChangeAndSaveLater(now, state =>
    {
        change(state);
        return true;
    });

    /// <summary>
    /// Saves the changes that have waited long enough. Writes a copy, so that readers do not wait for a large file. Skipped while another
    /// thread saves: on a slow disk, waiting calls would use up all threads.
    /// </summary>
    public void Tick(DateTime now)
    {
        if (!_writing.TryEnter()) return;
        try
        {
            T copy;
            lock (_lock)
            {
                if (!(now - _unsavedSince > SaveDelay)) return;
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
        finally
        {
            _writing.Exit();
        }
    }

    public void Flush()
    {
        lock (_writing)
            lock (_lock)
                if (_unsavedSince is not null)
                    Save();
    }

    /// <summary>Returns a copy that shares nothing that is ever modified.</summary>
    protected virtual T Copy(T state) => DeepCopy.Of(state);

    private void Save()
    {
        _archive.Save(_name, _state);
        _unsavedSince = null;
    }
}
