namespace QVX.BackEnd;

/// <summary>What players have in common: users, cards, clubs, chat rooms. Its lock is held for work in memory and for its own file only.</summary>
internal sealed class City
{
    private const string FileName = "city";

    /// <summary>What can be made anew, such as the cards, need not be saved at once.</summary>
    private static readonly TimeSpan MayWait = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();
    private readonly StateArchive _archive;
    private readonly Action<CityFile> _prepare;
    private CityFile _state;
    private DateTime? _unsavedSince;

    /// <param name="prepare">What was read, before anybody sees it.</param>
    public City(StateArchive archive, Action<CityFile> prepare)
    {
        (_archive, _prepare) = (archive, prepare);
        _state = Load();
    }

    /// <summary>Looks at the city. What is returned must not be part of it.</summary>
    public T Read<T>(Func<CityFile, T> read)
    {
        lock (_lock) return read(_state);
    }

    /// <summary>Changes the city and saves it. A refusal comes before any change; after another error nothing has happened.</summary>
    public T Change<T>(Func<CityFile, T> change)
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
                var cards = _state.Cards;
                _state = Load();
                _state.Cards = cards;
                throw;
            }
        }
    }

    /// <summary>A change that a crash may take back.</summary>
    public void ChangeSoon(DateTime now, Action<CityFile> change)
    {
        lock (_lock)
        {
            change(_state);
            _unsavedSince ??= now;
        }
    }

    public void ChangeCard(string playerId, DateTime now, Action<PlayerCard> change) => ChangeSoon(now, city =>
    {
        if (!city.Cards.TryGetValue(playerId, out var card)) city.Cards.Add(playerId, card = new PlayerCard());
        change(card);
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

    private CityFile Load()
    {
        var state = _archive.Load<CityFile>(FileName) ?? new CityFile();
        _prepare(state);
        return state;
    }

    private void Save()
    {
        _archive.Save(FileName, _state);
        _unsavedSince = null;
    }
}
